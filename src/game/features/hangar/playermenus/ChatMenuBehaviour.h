#pragma once
#include "game/features/hangar/playermenus/PlayerMenuBehaviour.h"
#include "game/features/social/friends/FriendsViews.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The menu on a name in the chat: besides friendship and profile it answers, invites, complains, bans and blacklists.
/// Its template is Hangar/ChatMenu, and its `scrollArea` the chat's list.
class ChatMenuBehaviour : public PlayerMenuBehaviour, public IChatBlacklist {
public:
    static inline engine::Ref<ChatMenuBehaviour> Instance;

    bool IsBlacklisted(int playerId) const override { return std::ranges::count(blacklistedPlayerIds, playerId) > 0; }

    /// Those who were blacklisted during this visit to the hangar.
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
