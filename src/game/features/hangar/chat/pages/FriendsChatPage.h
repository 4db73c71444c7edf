#pragma once

#include <set>

#include "game/features/hangar/chat/pages/ChatPage.h"

class ChatItemMessageFriendsPage;
class ChatItemRequestToAddAsFriend;

/// The overview of the friends: the open friendship requests, then each friend's last message. An answer may
/// replace its lines, so state that must outlive them is kept here.
class FriendsChatPage : public ChatPage {
public:
    static constexpr std::string_view REQUEST_KEY = "RequestFromID";

    /// Whether that player has asked for a friendship, as of the last answer.
    static bool CheckRequest(int playerId);

    /// Replaces the lines if there are others now, unless one of them is being pressed: then the next answer does.
    bool TakeMessages(const NV::Models::Room& room) override;
    std::vector<ChatItemMessageFriendsPage*> FriendLines() const;
    /// Null if the page has no line for that friend.
    ChatItemMessageFriendsPage* LineOf(int friendId) const;
    /// Accepts or declines a player's request.
    engine::Flow HandleFriendshipRequest(NV::Models::Player sender, bool accept);
    std::string EmptyNoticeKey() const override { return "lblChatNoFriends"; }

protected:
    bool GrowsDownwards() const override { return false; }
    void AddChatMessage(const NV::Models::Message& message) override;

private:
    void AddRequestToAddAsFriend(const NV::Models::RequestToAddAsFriend& request);
    ChatItemRequestToAddAsFriend* RequestLineOf(int playerId) const;
    void SetAnswering(int playerId, bool isAnswering);
    bool IsAbout(const std::vector<NV::Models::Message>& messages,
                 const std::vector<NV::Models::RequestToAddAsFriend>& requests) const;
    bool IsPressed() const;

    std::set<int> _answering;  // the senders whose requests wait for the server
};
