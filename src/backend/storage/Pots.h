#pragma once
#include "backend/storage/Database.h"

namespace backend {

/// The gold rush's money, room by room: what the players of a room have put into its pots, and who has claimed one. A
/// claim can come before the report of the payment that covers it.
class Pots {
public:
    /// A pot that a player says he has taken in one of his battles.
    struct Claim {
        std::int64_t battleId = 0, playerId = 0, gold = 0;
    };

    explicit Pots(Database& database);

    void PayIn(const std::string& room, std::int64_t gold);
    void Add(const std::string& room, const Claim& claim);
    /// Takes out the claims that the room's money covers, the oldest first.
    std::vector<Claim> TakeCovered(const std::string& room);

private:
    Database& _database;
};

}  // namespace backend
