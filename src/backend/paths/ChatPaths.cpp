/*
 * Serves three kinds of chat, one room for all players, one per clan and one per pair of friends,
 * and the moderation around them. A handler takes its fields from the call, works on call.world
 * and fills call.answer. The handlers that post answer through the same functions as those that
 * read, so a post also brings what is new in the room above the id that the client names. Bans,
 * complaints and blacklist entries share one check of the player they are aimed at.
 */
#include <ranges>

#include "backend/community/ChatRules.h"
#include "backend/community/ClanRules.h"
#include "backend/community/Records.h"
#include "backend/paths/Paths.h"
#include "engine/core/Log.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t MAX_ANSWERED = 100, MAX_BLACKLISTED = 100;
constexpr const char* LAST_ID = "lastMessageId";

// An id that does not parse as a number counts as 0, which asks for the room's messages without a
// lower bound, up to the limit of one answer.
std::int64_t IdIn(const Call& call, std::string_view field) { return ParseSigned(call.Text(field)).value_or(0); }

// The record comes in by value, so the message's fields go into a copy, and the sender's kept
// record stays free of them for his next message.
Json Describe(Json record, const ChatMessage& message) {
    record.Set("messageId", message.id);
    record.Set("message", message.text);
    record.Set("createTime", message.createTime);
    record.Set("isModerator", message.isModerator);
    return record;
}

/// What is new in a room, oldest first, each message with the record of its sender.
Json NewMessages(Call& call, std::string_view room, std::int64_t aboveId) {
    const auto messages = call.world.chats.Read(room, call.Player().playerId, aboveId, MAX_ANSWERED);
    std::map<std::int64_t, Json> senders;
    Json list = Json::Array();
    for (const ChatMessage& message : messages | std::views::reverse) {
        // A sender's record is built once per answer: a new map entry starts as null and is filled
        // at the first of his messages. Ten messages by two players take two records.
        Json& sender = senders[message.sender];
        if (sender.IsNull()) sender = PlayerRecord(call.world, message.sender);
        list.Add(Describe(sender, message));
    }
    return list;
}

// ---- the public room

/// All players share it. For clients it is the country's room, of which they show the name and the flag.
constexpr const char* PUBLIC_ROOM = "country";
/// The name of the room in the server's file. The space belongs to it: without it, what was written before is gone.
constexpr const char* STORED_PUBLIC_ROOM = "country ";

Json PublicRoom(Call& call, std::int64_t aboveId) {
    return Json::Object({{PUBLIC_ROOM, Json::Object({{"name", "Marrowgate"},
                                                     {"code", "xx"},
                                                     {"messages", NewMessages(call, STORED_PUBLIC_ROOM, aboveId)}})}});
}

/// A ban is told only once after a login, because the client shows a message box for each answer that names it.
void GetMessages(Call& call) {
    // Here the client's last id comes in a field named like the room, whereas SetMessage finds it
    // in lastMessageId.
    call.answer.Set("messages", PublicRoom(call, IdIn(call, PUBLIC_ROOM)));
    // The login is taken before the ban is looked up, so the first call after a login uses up the
    // notice even if no ban is running then.
    if (!call.world.chats.TakeLogin(call.Player().playerId)) return;
    if (const std::int64_t ban = RunningBan(call)) call.answer.Set("ban", ban);
}

void SetMessage(Call& call) {
    if (call.Text("room") != PUBLIC_ROOM) RefuseAsInvalid("No such room");
    // A banned player is not refused: his message is dropped, the answer names the ban, and he
    // still gets the room's new messages.
    if (const std::int64_t ban = RunningBan(call)) call.answer.Set("ban", ban);
    else PostMessage(call, STORED_PUBLIC_ROOM);
    call.answer.Set("messages", PublicRoom(call, IdIn(call, LAST_ID)));
}

// ---- the clan's room

Json ApplicationsTo(Call& call, const Clan& clan) {
    Json requests = Json::Array();
    for (const ClanApplication& application : call.world.clans.ApplicationsTo(clan.id)) {
        // Only SendClanRoom calls this, and only for the commander, so the blacklist is the
        // commander's. An application skipped here is left out of the answer but not rejected.
        if (call.world.chats.HasBlacklisted(call.Player().playerId, application.playerId)) continue;
        Json request = PlayerRecord(call.world, application.playerId);
        request.Set("requestId", application.id);
        request.Set("createTime", application.createTime);
        requests.Add(request);
    }
    return requests;
}

void SendClanRoom(Call& call, const Clan& clan, std::int64_t aboveId) {
    call.answer.Set("name", clan.name);
    call.answer.Set("messages", NewMessages(call, Chats::RoomOfClan(clan.id), aboveId));
    if (clan.Commander() == call.Player().playerId) call.answer.Set("requests", ApplicationsTo(call, clan));
}

void GetClanMessages(Call& call) { SendClanRoom(call, OwnClan(call), IdIn(call, "clan")); }

void SetClanMessage(Call& call) {
    const Clan clan = OwnClan(call);
    PostMessage(call, Chats::RoomOfClan(clan.id));
    SendClanRoom(call, clan, IdIn(call, LAST_ID));
}

// ---- private messages

bool IsFriend(Call& call, std::int64_t otherId) {
    return call.world.friendships.Find(call.Player().playerId, otherId) == Friendship::Accepted;
}

/// Adds a friend's record with the newest messages of the pair, newest first.
void AddConversation(Call& call, Json& friends, std::int64_t friendId, const std::vector<ChatMessage>& messages) {
    // Unlike in the shared rooms, a message carries just its senderId, because the friend's record
    // stands once around the whole list.
    Json list = Json::Array();
    for (const ChatMessage& message : messages)
        list.Add(Describe(Json::Object({{"senderId", message.sender}}), message));
    Json record = PlayerRecord(call.world, friendId);
    record.Set("messages", list);
    friends.Set(std::to_string(friendId), record);
}

std::vector<ChatMessage> ReadPair(Call& call, std::int64_t friendId, std::int64_t aboveId, std::int64_t count) {
    const std::int64_t own = call.Player().playerId;
    // Both partners come here with their own id first, so RoomOfPair has to name the same room for
    // either order of the ids.
    return call.world.chats.Read(Chats::RoomOfPair(own, friendId), own, aboveId, count);
}

void SendConversation(Call& call, std::int64_t friendId) {
    Json friends = Json::Object();
    // For a player who is no friend the answer is an empty object, not a refusal.
    if (IsFriend(call, friendId))
        AddConversation(call, friends, friendId, ReadPair(call, friendId, IdIn(call, LAST_ID), MAX_ANSWERED));
    call.answer.Set("messages", friends);
}

/// The last message with each friend, and the open friendship requests.
void SendOverview(Call& call) {
    World& world = call.world;
    const std::int64_t own = call.Player().playerId;
    Json friends = Json::Object(), requests = Json::Array();
    for (const auto& [friendId, status] : world.friendships.Of(own)) {
        if (status != Friendship::Accepted) continue;
        // Above id 0 with a count of 1 gives just the last message. A friend with whom nothing was
        // written is left out.
        if (const auto last = ReadPair(call, friendId, 0, 1); !last.empty())
            AddConversation(call, friends, friendId, last);
    }
    for (const std::int64_t asker : world.friendships.Asking(own))
        if (!world.chats.HasBlacklisted(own, asker)) requests.Add(PlayerRecord(world, asker));
    call.answer.Set("messages", friends);
    call.answer.Set("requests", requests);
}

void GetFriendsMessages(Call& call) {
    // One path serves two questions: without a playerId the client gets the overview, with one the
    // conversation with that player.
    if (call.Text("playerId").empty()) SendOverview(call);
    else SendConversation(call, call.Number("playerId"));
}

void SetFriendMessage(Call& call) {
    const std::int64_t friendId = call.Number("playerId");
    // The check has to stand before the post. SendConversation checks too, but by then the message
    // would be in the room.
    if (!IsFriend(call, friendId)) RefuseAsInvalid("Not a friend");
    PostMessage(call, Chats::RoomOfPair(call.Player().playerId, friendId));
    SendConversation(call, friendId);
}

// ---- moderation

std::int64_t OtherPlayer(Call& call) {
    const std::int64_t own = call.Player().playerId, other = call.Number("playerId");
    // Complain relies on this check of the card, since it takes the value of the other's card for
    // the log.
    if (other == own || !call.world.accounts.CardOf(other)) RefuseAsInvalid("No such player");
    return other;
}

void Ban(Call& call) {
    World& world = call.world;
    if (!world.IsModerator(call.Player().playerId)) RefuseAsInvalid("Only a moderator may ban");
    const std::int64_t seconds = world.options["Chat"]["moderatorAvailableBanTime"].IntegerOr(0);
    // The ban is stored by its end, not its length: at time 1000 with 600 seconds it is 1600. A
    // missing setting counts as 0 seconds.
    world.chats.Ban(OtherPlayer(call), world.calendar.UnixTime() + seconds);
}

void Complain(Call& call) {
    if (!call.world.options["Chat"]["isComplaintsEnabled"].BoolOr(true)) RefuseAsInvalid("Complaints are off");
    RequireChatLevel(call, "minComplainLevel");
    const std::int64_t own = call.Player().playerId, other = OtherPlayer(call);
    // If AddComplaint returns false, nothing goes to the log and the request still succeeds.
    if (!call.world.chats.AddComplaint(own, other)) return;
    const auto nameOf = [&](std::int64_t id) { return call.world.accounts.CardOf(id).value().nickName; };
    // The format {:?} puts the names in quotes and escapes line breaks in them, so a name chosen
    // by a player cannot split a line of the log.
    LogInfo("complaint: player {} {:?} about player {} {:?}", own, nameOf(own), other, nameOf(other));
}

void AddToBlacklist(Call& call) {
    Chats& chats = call.world.chats;
    const std::int64_t own = call.Player().playerId, other = OtherPlayer(call);
    // Somebody who is on the list already is let through even when it is full, so a repeated
    // request does not fail. With 100 entries only a new player is refused.
    if (!chats.HasBlacklisted(own, other) && chats.BlacklistSize(own) >= MAX_BLACKLISTED)
        throw Refusal(Error::INTERNAL_CHAT_BLACKLIST_IS_FULL, "The blacklist is full");
    chats.AddToBlacklist(own, other);
}

}  // namespace

void AddChatPaths(Paths& paths) {
    paths["/chat/getMessages"] = GetMessages;
    paths["/chat/setMessage"] = SetMessage;
    paths["/chat/getClanMessages"] = GetClanMessages;
    paths["/chat/setClanMessage"] = SetClanMessage;
    paths["/chat/getFriendsMessages"] = GetFriendsMessages;
    paths["/chat/setFriendMessage"] = SetFriendMessage;
    paths["/chat/blacklist/add"] = AddToBlacklist;
    paths["/player/chatBan"] = Ban;
    paths["/player/chatComplaint"] = Complain;
}

}  // namespace backend
