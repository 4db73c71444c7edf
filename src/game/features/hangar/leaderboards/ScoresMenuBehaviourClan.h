#pragma once
#include "game/common/identity/Clan.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"

class IWebPageManager;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The menu on a clan's row of a leaderboard: opens the clan's web page, or applies to join it.
class ScoresMenuBehaviourClan : public MenuBehaviour {
public:
    void ShowContextMenu(const ui::TouchItem& clicked, const NV::Models::Clan& clan);

private:
    void SetUpSpecialButtons();
    void ShowClanInfo();
    engine::Flow OnClanApplyToJoin();
    engine::Flow ClanApplyToJoin(NV::Models::Clan clan);

    engine::Inject<IWebPageManager> _webPageManager;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    NV::Models::Clan _scoresClan;  // of the row that was clicked last
};
