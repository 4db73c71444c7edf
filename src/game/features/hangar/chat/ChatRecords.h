#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/Player.h"
#include "game/features/hangar/chat/ChatRoom.h"

// What the server's chat answers hold. An element of a list that is no object reads as an empty one.
namespace NV::Models {

/// One line of a chat.
struct Message {
    Player Sender;
    int Id = 0;
    std::string Content;
    std::int64_t CreateTime = 0;
    bool IsModerator = false;

    /// Reads the message and its sender, whose last activity is set to the message's time.
    static Message Create(const JsonPrefs& prefs);
    static Message Create(Player sender, const JsonPrefs& prefs);
    static Message Create(Player sender, std::string content, std::int64_t createTime, int id = 0);
};

/// A player's application to the own clan.
struct RequestToJoinClan {
    explicit RequestToJoinClan(const JsonPrefs& prefs);
    bool operator==(const RequestToJoinClan& other) const { return Id == other.Id; }

    int Id;
    std::int64_t CreateTime;
    Player Applicant;
};

/// A friendship request that the player has received.
struct RequestToAddAsFriend {
    explicit RequestToAddAsFriend(const JsonPrefs& prefs) : Sender(Player::Create(prefs)) {}
    bool operator==(const RequestToAddAsFriend& other) const { return Sender.Id == other.Sender.Id; }

    Player Sender;
};

/// A friend with the private messages exchanged, in the reverse of the answer's order.
struct Friend : Player {
    explicit Friend(const JsonPrefs& prefs);

    std::vector<Message> Messages;
};

/// The private chats of one answer.
struct FriendsChat {
    explicit FriendsChat(const JsonPrefs& prefs);

    std::vector<Friend> Friends;
};

/// A chat room with its messages. It is held by pointer, since the kinds below add to it.
struct Room {
    explicit Room(const JsonPrefs& prefs);
    Room(std::string name, std::string code, ChatRoom type)
        : Name(std::move(name)), Code(std::move(code)), type(type) {}
    virtual ~Room() = default;

    std::string Name;
    std::string Code;
    std::vector<Message> Messages;
    ChatRoom type = ChatRoom::Unspecified;
};

/// The clan's room, with the applications that wait for an answer.
struct ClansRoom : Room {
    explicit ClansRoom(const JsonPrefs& prefs);

    std::vector<RequestToJoinClan> ClanJoinRequests;
};

/// The overview of the friends: one line for each with their last message, and the friendship requests.
struct FriendsRoom : Room {
    static constexpr std::string_view DEFAULT_FRIEND_MESSAGE = "lblDefaultFriendMessage";

    explicit FriendsRoom(const JsonPrefs& prefs);

    std::vector<RequestToAddAsFriend> AddAsFriendRequests;
};

/// The private chat with the first friend of the answer.
struct FriendRoom : Room {
    explicit FriendRoom(const JsonPrefs& prefs);

    /// -1 if the answer holds no friend.
    int friendId = -1;
};

/// One chat answer.
struct Chat {
    explicit Chat(const JsonPrefs& prefs);
    Chat(ChatRoom kind, std::shared_ptr<Room> room, std::int64_t ban) : Rooms{{kind, std::move(room)}}, Ban(ban) {}

    std::map<ChatRoom, std::shared_ptr<Room>> Rooms;
    /// When the player's chat ban ends, in Unix seconds; 0 without one.
    std::int64_t Ban;
};

}  // namespace NV::Models
