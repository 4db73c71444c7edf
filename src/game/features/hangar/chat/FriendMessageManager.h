#pragma once
#include <map>
#include <string_view>

namespace NV::Models {
struct Room;
}

/// Remembers, from run to run, the last message that the player has seen in the private chat with each friend.
class FriendMessageManager {
public:
    static constexpr std::string_view LAST_MESSAGE_IDS_PREFS_KEY = "LastMessagesId";

    FriendMessageManager();

    /// Notes the last message of a friend's room as seen. Other rooms are ignored.
    void UpdateListIdFriend(const NV::Models::Room& room);

private:
    static std::map<int, int> LastMessageIdsFromStr(std::string_view text);

    std::map<int, int> _lastMessagesId;  // by the friend's id
};
