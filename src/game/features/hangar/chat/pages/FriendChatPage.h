#pragma once

#include "game/features/hangar/chat/pages/ChatPage.h"

/// The private conversation with one friend.
class FriendChatPage : public ChatPage {
public:
    const NV::Models::Player& Friend() const { return _friend; }
    void SetFriend(NV::Models::Player player) { _friend = std::move(player); }
    std::string EmptyNoticeKey() const override;

private:
    NV::Models::Player _friend;
};
