/*
 * Keeps a map from friend id to last message id in the preferences, as JSON text. The constructor
 * loads it once, and each update for a friend's room changes one entry and writes the whole map
 * back.
 */
#include "game/features/hangar/chat/FriendMessageManager.h"

#include "engine/Engine.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/chat/ChatRecords.h"

using engine::Json;
using engine::Preferences;

static int ParseId(std::string_view text) {
    if (const auto id = engine::ParseInteger(text)) return *id;
    throw std::invalid_argument(fmt::format("{} is not an id", text));
}

FriendMessageManager::FriendMessageManager()
    : _lastMessagesId(LastMessageIdsFromStr(Preferences::Current().GetString(LAST_MESSAGE_IDS_PREFS_KEY))) {}

std::map<int, int> FriendMessageManager::LastMessageIdsFromStr(std::string_view text) {
    const Json stored = Json::TryParse(text).value_or(Json());
    try {
        std::map<int, int> ids;
        // An id may be stored as a string or as a number, since ToText supplies the text of a
        // value that is no string. One unreadable id discards the whole map, not just its entry.
        for (const auto& [friendId, messageId] : stored.Members())
            ids[ParseId(friendId)] = ParseId(messageId.StringOr(messageId.ToText()));
        return ids;
    } catch (const std::invalid_argument& error) {
        engine::LogWarning("<color=yellow> Error: {}</color>", error.what());
        return {};
    }
}

void FriendMessageManager::UpdateListIdFriend(const NV::Models::Room& room) {
    const auto* friendRoom = dynamic_cast<const NV::Models::FriendRoom*>(&room);
    if (!friendRoom) return;
    // A room without messages is noted as 0. With friend 7 and last message 42, the stored text
    // gets the entry "7": 42.
    _lastMessagesId[friendRoom->friendId] = room.Messages.empty() ? 0 : room.Messages.back().Id;

    Json stored = Json::Object();
    for (const auto& [friendId, messageId] : _lastMessagesId) stored.Set(std::to_string(friendId), messageId);
    Preferences::Current().SetString(LAST_MESSAGE_IDS_PREFS_KEY, stored.ToText());
    Preferences::Current().Save();
}
