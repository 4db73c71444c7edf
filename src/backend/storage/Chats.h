#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// A stored line of a chat.
struct ChatMessage {
    std::int64_t id = 0;  ///< ascending, and never used twice
    std::int64_t sender = 0;
    std::string text;
    std::int64_t createTime = 0;
    bool isModerator = false;
};

/// The tables of the chat: its messages, bans, complaints and blacklists. A room is identified by a key that the caller
/// chooses.
class Chats {
public:
    explicit Chats(Database& database);

    static std::string RoomOfClan(std::int64_t clanId);
    static std::string RoomOfPair(std::int64_t playerId, std::int64_t otherId);

    /// Gives the message its id. A room keeps only its newest messages.
    void Post(std::string_view room, const ChatMessage& message);
    /// The newest messages above an id, newest first, without those from the reader's blacklist.
    std::vector<ChatMessage> Read(std::string_view room, std::int64_t readerId, std::int64_t aboveId,
                                  std::int64_t count);
    /// How many messages the player has posted after one time and up to another.
    std::int64_t CountPosted(std::int64_t playerId, std::int64_t after, std::int64_t upTo);
    void RemoveRoom(std::string_view room);

    void Ban(std::int64_t playerId, std::int64_t endTime);
    /// When the player's last ban ends or ended; 0 if there never was one.
    std::int64_t BanEndTime(std::int64_t playerId);
    void NoteLogin(std::int64_t playerId);
    /// Whether the player has logged in since the last call.
    bool TakeLogin(std::int64_t playerId);
    /// False if this player has complained about the other before.
    bool AddComplaint(std::int64_t playerId, std::int64_t otherId);

    bool HasBlacklisted(std::int64_t playerId, std::int64_t otherId);
    std::int64_t BlacklistSize(std::int64_t playerId);
    void AddToBlacklist(std::int64_t playerId, std::int64_t otherId);
    void RemoveFromBlacklist(std::int64_t playerId, std::int64_t otherId);

private:
    Database& _database;
};

}  // namespace backend
