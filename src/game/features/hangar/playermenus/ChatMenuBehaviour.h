#pragma once
#include "game/features/hangar/playermenus/PlayerMenuBehaviour.h"
#include "game/features/social/friends/FriendsViews.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The context menu of a player in the chat. Besides friendship and profile, it has items to reply, invite to a squad,
/// complain, ban and blacklist. Its template is Hangar/ChatMenu, and its `scrollArea` the chat's list.
class ChatMenuBehaviour : public PlayerMenuBehaviour, public IChatBlacklist {
public:
    static inline engine::Ref<ChatMenuBehaviour> Instance;

    bool IsBlacklisted(int playerId) const override { return std::ranges::count(blacklistedPlayerIds, playerId) > 0; }

    /// The ids of the players blacklisted since the hangar was loaded.
    std::vector<int> blacklistedPlayerIds;

protected:
    void OnInjected() override;
    void SetUpSpecialButtons() override;
    void SetContextMenuPosition(const ui::TouchItem& clicked) override;

private:
    void SetUpModeration();
    void RefreshRequestInSquadButton();
    std::string BanDuration() const;
    void ShowBanDuration();

    void SendChatMessage();
    void OnRequestInSquadButton();
    engine::Flow ChatComplainQuestion();
    engine::Flow ChatBanQuestion();
    engine::Flow OnChatBlacklist();
    engine::Flow EndFriendship(int playerId);
    engine::Task<bool> Confirm(std::string questionKey);
    engine::Task<bool> Send(std::string path, int playerId);

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<engine::Preferences> _preferences;
};
