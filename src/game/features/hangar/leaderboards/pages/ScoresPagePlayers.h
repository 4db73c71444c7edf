#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/identity/SocialPlatform.h"
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

class ScoresItemPlayer;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The players of one area in one period.
class ScoresPagePlayers : public ScoresPage {
public:
    /// Undefined without a social network.
    static Novaru::Social::SocialPlatform GetSocialPlatform();

    void Init(ui::ScrollArea& area, ScoresItem& scoresItemPrefab, MenuBehaviour& menu) override;
    void AddItem(const engine::Json& data) override;
    void UpdatePlayer(const NV::Models::Player& player) override;

private:
    ScoresItemPlayer* RowOf(int playerId) const;
    void ChangePlayersNickName();
    /// Makes a friend on the social network a friend in the game.
    void AddSocialFriendToFriends(const NV::Models::Player& player);
    engine::Flow Befriend(int playerId);
    engine::Task<bool> SendWithSocialFriends(std::string path, int playerId);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
};
