#pragma once
#include <cstdint>
#include <string>

#include "backend/storage/Database.h"

namespace backend {

/// Where a player lives. The server cannot find that out, so all of it is empty until World::SetHome is called.
struct Home {
    std::string countryCode{}, country{}, region{}, city{};
};

/// The table of what the server knows about each player besides the profile.
class Players {
public:
    explicit Players(Database& database);

    /// Unix seconds; 0 for a player who has never sent a request.
    std::int64_t LastActiveTime(std::int64_t playerId);
    void NoteActivity(std::int64_t playerId, std::int64_t now);
    /// When somebody last sent a request; 0 if nobody ever did.
    std::int64_t LatestActivity();

    Home HomeOf(std::int64_t playerId);
    /// Leaves the boards as they are; World::SetHome moves the player there, too.
    void SetHome(std::int64_t playerId, const Home& home);

    /// Asks for the player's next save to be answered with the whole profile, for a change that no merge carries.
    void RequireProfileReload(std::int64_t playerId);
    /// Whether that was asked for since the last call.
    bool TakeProfileReload(std::int64_t playerId);

private:
    Database& _database;
};

}  // namespace backend
