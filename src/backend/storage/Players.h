#pragma once
#include <cstdint>

#include "backend/storage/Database.h"

namespace backend {

/// The table of what the server knows about each player besides the profile.
class Players {
public:
    explicit Players(Database& database);

    /// Unix seconds; 0 for a player who has never sent a request.
    std::int64_t LastActiveTime(std::int64_t playerId);
    void NoteActivity(std::int64_t playerId, std::int64_t now);
    /// When somebody last sent a request; 0 if nobody ever did.
    std::int64_t LatestActivity();

    /// Asks for the player's next save to be answered with the whole profile, for a change that no merge carries.
    void RequireProfileReload(std::int64_t playerId);
    /// Whether that was asked for since the last call.
    bool TakeProfileReload(std::int64_t playerId);

private:
    Database& _database;
};

}  // namespace backend
