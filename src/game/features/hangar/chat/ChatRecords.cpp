/*
 * Turns the JSON of the server's chat answers into records. Chat looks its rooms up by kind, while
 * FriendsRoom and FriendRoom go through FriendsChat, which builds one Friend for each private
 * chat. Room reads the name, code and messages first, and the derived kinds then add to these or
 * replace them. Friend and FriendsRoom also need FriendsManager, and stop early while it has no
 * instance.
 */
#include "game/features/hangar/chat/ChatRecords.h"

#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/features/social/friends/FriendsManager.h"

using namespace NV::Models;
using engine::Json;

namespace {

JsonPrefs ObjectOrEmpty(const Json& value) { return JsonPrefs(value.IsObject() ? value : Json::Object()); }

/// A reader for each element of the list under that key.
std::vector<JsonPrefs> ElementsOf(const JsonPrefs& prefs, std::string_view key) {
    const Json list = prefs.Value(key);
    std::vector<JsonPrefs> elements;
    for (const Json& element : list.Items()) elements.push_back(ObjectOrEmpty(element));
    return elements;
}

/// The line of the friends overview for one friend.
Message OverviewLine(const Player& player, const FriendsChat& chat) {
    const auto found = std::ranges::find(chat.Friends, player.Id, &Friend::Id);
    if (found == chat.Friends.end() || found->Messages.empty())
        return Message::Create(player, Localizer::Instance->GetText(FriendsRoom::DEFAULT_FRIEND_MESSAGE), 0);
    const Message& last = found->Messages.back();
    return Message::Create(player, last.Content, last.CreateTime, last.Id);
}

}  // namespace

Message Message::Create(const JsonPrefs& prefs) {
    Message message{.Sender = Player::Create(prefs),
                    .Id = prefs.ValueInt("messageId"),
                    .Content = prefs.ValueString("message"),
                    .CreateTime = prefs.ValueLong("createTime"),
                    .IsModerator = prefs.ValueBool("isModerator")};
    message.Sender.SetLastActivityTimestamp(message.CreateTime);
    return message;
}

Message Message::Create(Player sender, const JsonPrefs& prefs) {
    // The sender read from the JSON is replaced as a whole, so the given player keeps their own
    // last activity instead of getting the message's time.
    Message message = Create(prefs);
    message.Sender = std::move(sender);
    return message;
}

Message Message::Create(Player sender, std::string content, std::int64_t createTime, int id) {
    return {.Sender = std::move(sender), .Id = id, .Content = std::move(content), .CreateTime = createTime};
}

RequestToJoinClan::RequestToJoinClan(const JsonPrefs& prefs)
    : Id(prefs.ValueInt("requestId")), CreateTime(prefs.ValueLong("createTime")), Applicant(Player::Create(prefs)) {}

Friend::Friend(const JsonPrefs& prefs) : Player(Create(prefs)) {
    if (!FriendsManager::Instance) return;
    const Player me = FriendsManager::Instance->LocalPlayer();
    const Player* listed = FriendsManager::Instance->Friends().Find(Id);
    // The entry of the friends list is preferred to the player read from the answer, which serves
    // only for someone who is not listed.
    const Player& other = listed ? *listed : *this;
    for (const JsonPrefs& message : ElementsOf(prefs, "messages"))
        Messages.push_back(Message::Create(message.ValueInt("senderId") == me.Id ? me : other, message));
    // OverviewLine and UpdateListIdFriend take the last message with back(). If the answer holds
    // the ids 9, 8, 7, the vector ends as 7, 8, 9 and back() is 9.
    std::ranges::reverse(Messages);
}

FriendsChat::FriendsChat(const JsonPrefs& prefs) {
    const Json chats = prefs.Value("messages");
    // The key is ignored, as each chat's own object supplies the friend's id.
    for (const auto& [key, chat] : chats.Members()) Friends.emplace_back(ObjectOrEmpty(chat));
}

Room::Room(const JsonPrefs& prefs) : Name(prefs.ValueString("name")), Code(prefs.ValueString("code")) {
    for (const JsonPrefs& message : ElementsOf(prefs, "messages")) Messages.push_back(Message::Create(message));
}

ClansRoom::ClansRoom(const JsonPrefs& prefs) : Room(prefs) {
    for (const JsonPrefs& request : ElementsOf(prefs, "requests")) ClanJoinRequests.emplace_back(request);
}

FriendsRoom::FriendsRoom(const JsonPrefs& prefs) : Room(prefs) {
    if (!FriendsManager::Instance) return;
    const FriendsChat chat(prefs);
    const int ownId = FriendsManager::Instance->LocalPlayer().Id;
    // Drops what Room has read under the same key, since the lines here are built from the
    // accepted friends, in the order of the friends list.
    Messages.clear();
    for (const auto& [id, entry] : FriendsManager::Instance->Friends())
        if (id != ownId && entry.Is(FriendStatus::STATUS_ACCEPTED)) Messages.push_back(OverviewLine(entry, chat));
    for (const JsonPrefs& request : ElementsOf(prefs, "requests")) AddAsFriendRequests.emplace_back(request);
}

FriendRoom::FriendRoom(const JsonPrefs& prefs) : Room(prefs) {
    const FriendsChat chat(prefs);
    if (chat.Friends.empty()) return;
    friendId = chat.Friends.front().Id;
    std::ranges::copy(chat.Friends.front().Messages, std::back_inserter(Messages));
}

Chat::Chat(const JsonPrefs& prefs) : Ban(prefs.ValueLong("ban")) {
    const Json rooms = prefs.Value("messages");
    // The key of a room is its kind's name in lower case, so Country is read from "country". A
    // kind whose value is no object gets no entry in Rooms.
    for (const ChatRoom kind : engine::ValuesOf<ChatRoom>())
        if (const Json& room = rooms[engine::ToLowerAscii(engine::NameOf(kind))]; room.IsObject())
            Rooms[kind] = std::make_shared<Room>(JsonPrefs(room));
}
