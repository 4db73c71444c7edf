/*
 * Pairs the keys of the leagues section with the members they fill, in a table for TableSection to
 * work from.
 */
#pragma once
#include "game/state/config/TableSection.h"
#include "game/state/config/sections/contests/LeagueModelCommon.h"

namespace Novaru::Core::Engine {

/// The leagues of players and of clans.
class LeagueGroup : public TableSection<LeagueGroup> {
public:
    LeagueGroup() : TableSection("Leagues") {}

    bool IsEnabled = false;
    std::vector<Leagues::Common::LeagueModelCommon> PlayerLeagues;
    std::vector<Leagues::Common::LeagueModelCommon> ClanLeagues;

    // Pointers to members need no object, so the table can be static and serve every instance.
    static auto Table() {
        return std::tuple{Option{"isEnabled", &LeagueGroup::IsEnabled},
                          Option{"playerLeagues", &LeagueGroup::PlayerLeagues},
                          Option{"clanLeagues", &LeagueGroup::ClanLeagues}};
    }
};

}  // namespace Novaru::Core::Engine
