#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/contests/LeagueModelCommon.h"

namespace Novaru::Core::Engine {

/// The leagues of players and of clans.
class LeagueGroup : public GameDataItemOf<LeagueGroup> {
public:
    LeagueGroup() : GameDataItemOf("Leagues") {}
    bool TakePrefs(JsonPrefs& options) override;

    bool IsEnabled = false;
    std::vector<Leagues::Common::LeagueModelCommon> PlayerLeagues;
    std::vector<Leagues::Common::LeagueModelCommon> ClanLeagues;
};

}  // namespace Novaru::Core::Engine
