/*
 * Holds one row per player with the time of the last request and a flag for a profile reload.
 * Either may create the row, so each upsert touches only its own column and leaves the other as it
 * was.
 */
#include "backend/storage/Players.h"

namespace backend {

Players::Players(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, lastActiveTime INTEGER, needsReload INTEGER)");
    _database.Run("CREATE INDEX IF NOT EXISTS playersByActivity ON players (lastActiveTime)");
}

std::int64_t Players::LastActiveTime(std::int64_t playerId) {
    const auto rows = _database.Run("SELECT lastActiveTime FROM players WHERE id = ?", {playerId});
    return rows.empty() ? 0 : rows[0].Number(0);
}

/// While the date was wrong, it may have been years ahead. Who was there then would pass for present until those years.
void Players::NoteActivity(std::int64_t playerId, std::int64_t now) {
    // With a now of 1000, a row that says 5000 falls to 1000, whichever player it belongs to.
    _database.Run("UPDATE players SET lastActiveTime = ?1 WHERE lastActiveTime > ?1", {now});
    _database.Run(
        "INSERT INTO players (id, lastActiveTime) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET lastActiveTime = ?2",
        {playerId, now});
}

std::int64_t Players::LatestActivity() {
    // The max over an empty table gives one row with NULL, which reads as 0.
    return _database.Run("SELECT max(lastActiveTime) FROM players").at(0).Number(0);
}

void Players::RequireProfileReload(std::int64_t playerId) {
    _database.Run("INSERT INTO players (id, needsReload) VALUES (?, 1) ON CONFLICT DO UPDATE SET needsReload = 1",
                  {playerId});
}

bool Players::TakeProfileReload(std::int64_t playerId) {
    // The condition on needsReload lets RETURNING yield a row only when the flag was set, so
    // asking and clearing are one step.
    return !_database.Run("UPDATE players SET needsReload = 0 WHERE id = ? AND needsReload RETURNING id", {playerId})
                .empty();
}

}  // namespace backend
