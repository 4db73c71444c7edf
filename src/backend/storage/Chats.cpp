#include "backend/storage/Chats.h"

#include <fmt/format.h>

#include <algorithm>

namespace backend {

static constexpr std::int64_t KEPT_PER_ROOM = 1000;

Chats::Chats(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS chatMessages (id INTEGER PRIMARY KEY AUTOINCREMENT, "
        "room TEXT, sender INTEGER, text TEXT, createTime INTEGER, isModerator INTEGER)");
    _database.Run("CREATE INDEX IF NOT EXISTS messagesByRoom ON chatMessages (room)");
    _database.Run("CREATE INDEX IF NOT EXISTS messagesBySender ON chatMessages (sender, createTime)");
    _database.Run("CREATE TABLE IF NOT EXISTS chatBans (player INTEGER PRIMARY KEY, endTime INTEGER)");
    _database.Run("CREATE TABLE IF NOT EXISTS chatLogins (player INTEGER PRIMARY KEY)");
    _database.Run("CREATE TABLE IF NOT EXISTS chatComplaints (player INTEGER, other INTEGER, UNIQUE (player, other))");
    _database.Run("CREATE TABLE IF NOT EXISTS chatBlacklists (player INTEGER, other INTEGER, UNIQUE (player, other))");
}

std::string Chats::RoomOfClan(std::int64_t clanId) { return fmt::format("clan {}", clanId); }

std::string Chats::RoomOfPair(std::int64_t playerId, std::int64_t otherId) {
    return fmt::format("pair {} {}", std::min(playerId, otherId), std::max(playerId, otherId));
}

// ---- messages

void Chats::Post(std::string_view room, const ChatMessage& message) {
    _database.Run("INSERT INTO chatMessages (room, sender, text, createTime, isModerator) VALUES (?, ?, ?, ?, ?)",
                  {room, message.sender, message.text, message.createTime, std::int64_t(message.isModerator)});
    _database.Run(
        "DELETE FROM chatMessages WHERE id IN "
        "(SELECT id FROM chatMessages WHERE room = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {room, KEPT_PER_ROOM});
}

std::vector<ChatMessage> Chats::Read(std::string_view room, std::int64_t readerId, std::int64_t aboveId,
                                     std::int64_t count) {
    std::vector<ChatMessage> messages;
    for (const Row& row :
         _database.Run("SELECT id, sender, text, createTime, isModerator FROM chatMessages WHERE room = ? AND id > ? "
                       "AND sender NOT IN (SELECT other FROM chatBlacklists WHERE player = ?) ORDER BY id DESC LIMIT ?",
                       {room, aboveId, readerId, count}))
        messages.push_back({row.Number(0), row.Number(1), row.Text(2), row.Number(3), row.Number(4) != 0});
    return messages;
}

std::int64_t Chats::CountPosted(std::int64_t playerId, std::int64_t after, std::int64_t upTo) {
    const auto rows =
        _database.Run("SELECT count(*) FROM chatMessages WHERE sender = ? AND createTime > ? AND createTime <= ?",
                      {playerId, after, upTo});
    return rows.at(0).Number(0);
}

void Chats::RemoveRoom(std::string_view room) { _database.Run("DELETE FROM chatMessages WHERE room = ?", {room}); }

// ---- bans and complaints

void Chats::Ban(std::int64_t playerId, std::int64_t endTime) {
    _database.Run("INSERT OR REPLACE INTO chatBans VALUES (?, ?)", {playerId, endTime});
}

std::int64_t Chats::BanEndTime(std::int64_t playerId) {
    const auto rows = _database.Run("SELECT endTime FROM chatBans WHERE player = ?", {playerId});
    return rows.empty() ? 0 : rows[0].Number(0);
}

void Chats::NoteLogin(std::int64_t playerId) {
    _database.Run("INSERT OR IGNORE INTO chatLogins VALUES (?)", {playerId});
}

bool Chats::TakeLogin(std::int64_t playerId) {
    return !_database.Run("DELETE FROM chatLogins WHERE player = ? RETURNING player", {playerId}).empty();
}

bool Chats::AddComplaint(std::int64_t playerId, std::int64_t otherId) {
    return !_database.Run("INSERT OR IGNORE INTO chatComplaints VALUES (?, ?) RETURNING player", {playerId, otherId})
                .empty();
}

// ---- blacklists

bool Chats::HasBlacklisted(std::int64_t playerId, std::int64_t otherId) {
    return !_database.Run("SELECT 1 FROM chatBlacklists WHERE player = ? AND other = ?", {playerId, otherId}).empty();
}

std::int64_t Chats::BlacklistSize(std::int64_t playerId) {
    return _database.Run("SELECT count(*) FROM chatBlacklists WHERE player = ?", {playerId}).at(0).Number(0);
}

void Chats::AddToBlacklist(std::int64_t playerId, std::int64_t otherId) {
    _database.Run("INSERT OR IGNORE INTO chatBlacklists VALUES (?, ?)", {playerId, otherId});
}

void Chats::RemoveFromBlacklist(std::int64_t playerId, std::int64_t otherId) {
    _database.Run("DELETE FROM chatBlacklists WHERE player = ? AND other = ?", {playerId, otherId});
}

}  // namespace backend
