#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// How far a player's request has come. The numbers are those of the wire.
enum class Friendship { Pending = 0, Accepted = 1, Declined = 2 };

/// The table of friendships. A request is one row, from the player who asks; two friends have a row each.
class Friendships {
public:
    struct Entry {
        std::int64_t playerId;
        Friendship status;
    };

    explicit Friendships(Database& database);

    std::optional<Friendship> Find(std::int64_t from, std::int64_t to);
    /// The player's friends, and those whom they have asked.
    std::vector<Entry> Of(std::int64_t playerId);
    /// Those whose request the player has not answered, oldest first.
    std::vector<std::int64_t> Asking(std::int64_t playerId);
    std::int64_t Count(std::int64_t playerId, Friendship status);

    /// Of the requests that were declined, only a player's latest are kept.
    void Set(std::int64_t from, std::int64_t to, Friendship status);
    /// Removes the rows of both directions.
    void End(std::int64_t playerId, std::int64_t otherId);

private:
    Database& _database;
};

}  // namespace backend
