#include "game/features/hangar/chat/pages/FriendChatPage.h"

COMPONENT(FriendChatPage);

std::string FriendChatPage::EmptyNoticeKey() const {
    return std::string(NV::Models::FriendsRoom::DEFAULT_FRIEND_MESSAGE);
}
