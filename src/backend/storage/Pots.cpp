/*
 * Balances the gold paid into a room against the claims on it. PayIn and Add only record, in
 * either order; TakeCovered then matches the two and takes out the covered claims with their gold.
 * PayIn and Add each drop the oldest rows by id, which keeps the tables bounded.
 */
#include "backend/storage/Pots.h"

namespace backend {

Pots::Pots(Database& database) : _database(database) {
    _database.Run("CREATE TABLE IF NOT EXISTS pots (id INTEGER PRIMARY KEY, room TEXT UNIQUE, gold INTEGER)");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS potClaims (id INTEGER PRIMARY KEY, room TEXT, battle INTEGER, player INTEGER, "
        "gold INTEGER)");
    _database.Run("CREATE INDEX IF NOT EXISTS potClaimsByRoom ON potClaims (room)");
}

/// Old rooms, whose battles are long over, make way for new ones.
void Pots::PayIn(const std::string& room, std::int64_t gold) {
    constexpr std::int64_t KEPT_ROOMS = 10'000;
    const auto id = _database
                        .Run(
                            "INSERT INTO pots (room, gold) VALUES (?, ?) "
                            "ON CONFLICT (room) DO UPDATE SET gold = gold + excluded.gold RETURNING id",
                            {room, gold})
                        .at(0)
                        .Number(0);
    // A known room keeps its id, so only a new one moves the limit: id 10001 removes the room with
    // id 1.
    _database.Run("DELETE FROM pots WHERE id <= ?", {id - KEPT_ROOMS});
}

void Pots::Add(const std::string& room, const Claim& claim) {
    constexpr std::int64_t KEPT_CLAIMS = 100'000;
    const auto id = _database
                        .Run("INSERT INTO potClaims (room, battle, player, gold) VALUES (?, ?, ?, ?) RETURNING id",
                             {room, claim.battleId, claim.playerId, claim.gold})
                        .at(0)
                        .Number(0);
    // The limit counts the claims of all rooms together.
    _database.Run("DELETE FROM potClaims WHERE id <= ?", {id - KEPT_CLAIMS});
}

std::vector<Pots::Claim> Pots::TakeCovered(const std::string& room) {
    const auto money = _database.Run("SELECT gold FROM pots WHERE room = ?", {room});
    std::int64_t left = money.empty() ? 0 : money[0].Number(0);
    std::vector<Claim> covered;
    for (const Row& row :
         _database.Run("SELECT id, battle, player, gold FROM potClaims WHERE room = ? ORDER BY id", {room})) {
        // A claim that is too large stays for later payments and does not hold up smaller ones:
        // with 50 gold and claims of 30, 40 and 20, the first and third are taken and 0 is left.
        if (row.Number(3) > left) continue;
        left -= row.Number(3);
        covered.push_back({row.Number(1), row.Number(2), row.Number(3)});
        _database.Run("DELETE FROM potClaims WHERE id = ?", {row.Number(0)});
    }
    // Without this, the gold already given would cover further claims at the next call.
    if (!covered.empty()) _database.Run("UPDATE pots SET gold = ? WHERE room = ?", {left, room});
    return covered;
}

}  // namespace backend
