#include "backend/storage/Battles.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t BATTLES_PER_PLAYER = 100;

Battle BattleOf(const Row& row) {
    return {.id = row.Number(0),
            .playerId = row.Number(1),
            .tally = Json::Parse(row.Text(2)),
            .isSettled = row.Number(3) != 0,
            .result = Json::Parse(row.Text(4))};
}

}  // namespace

Battles::Battles(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS battles ("
        "id INTEGER PRIMARY KEY, player INTEGER, tally TEXT, isSettled INTEGER, result TEXT)");
    _database.Run("CREATE INDEX IF NOT EXISTS battlesByPlayer ON battles (player)");
}

std::optional<Battle> Battles::Find(std::int64_t id, std::int64_t playerId) {
    const auto rows = _database.Run(
        "SELECT id, player, tally, isSettled, result FROM battles WHERE id = ? AND player = ?", {id, playerId});
    return rows.empty() ? std::nullopt : std::optional(BattleOf(rows[0]));
}

std::vector<Battle> Battles::OpenOf(std::int64_t playerId) {
    std::vector<Battle> battles;
    for (const Row& row : _database.Run(
             "SELECT id, player, tally, isSettled, result FROM battles WHERE player = ? AND NOT isSettled", {playerId}))
        battles.push_back(BattleOf(row));
    return battles;
}

Battle Battles::Create(std::int64_t playerId, Json tally) {
    const auto rows = _database.Run("INSERT INTO battles (player) VALUES (?) RETURNING id", {playerId});
    const Battle battle{.id = rows.at(0).Number(0), .playerId = playerId, .tally = std::move(tally)};
    Store(battle);
    _database.Run(
        "DELETE FROM battles WHERE id IN (SELECT id FROM battles WHERE player = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {playerId, BATTLES_PER_PLAYER});
    return battle;
}

void Battles::Store(const Battle& battle) {
    _database.Run("UPDATE battles SET tally = ?, isSettled = ?, result = ? WHERE id = ?",
                  {battle.tally.ToText(), std::int64_t(battle.isSettled), battle.result.ToText(), battle.id});
}

}  // namespace backend
