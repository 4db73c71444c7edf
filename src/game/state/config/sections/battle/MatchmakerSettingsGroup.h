#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/battle/MatchmakerRuleCommon.h"

namespace Novaru::Core::Engine {

/// The rules by which a player's room is chosen.
class MatchmakerSettingsGroup : public GameDataItemOf<MatchmakerSettingsGroup> {
public:
    MatchmakerSettingsGroup() : GameDataItemOf("MatchmakerSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<Matchmaker::Common::MatchmakerRuleCommon> MatchmakerRules;
    std::set<std::string> SpecialCountries;
};

}  // namespace Novaru::Core::Engine
