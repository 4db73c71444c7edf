/*
 * Describes the matchmaking section as a table that pairs each key with the member it fills, for
 * TableSection to work from.
 */
#pragma once
#include "game/state/config/TableSection.h"
#include "game/state/config/sections/battle/MatchmakerRuleCommon.h"

namespace Novaru::Core::Engine {

/// The rules by which a player's room is chosen.
class MatchmakerSettingsGroup : public TableSection<MatchmakerSettingsGroup> {
public:
    MatchmakerSettingsGroup() : TableSection("MatchmakerSettings") {}

    std::vector<Matchmaker::Common::MatchmakerRuleCommon> MatchmakerRules;
    std::set<std::string> SpecialCountries;

    static auto Table() {
        return std::tuple{KeptOption{"rules", &MatchmakerSettingsGroup::MatchmakerRules},
                          KeptOption{"specialCountries", &MatchmakerSettingsGroup::SpecialCountries}};
    }

private:
    // Returns false without calling SetIsSet, whereas PhotonSettingsGroup accepts a missing
    // section and marks itself as set.
    bool OnMissing() override { return false; }
};

}  // namespace Novaru::Core::Engine
