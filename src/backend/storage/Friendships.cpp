/*
 * Keeps directed requests between players in one table, with at most one row for each ordered
 * pair. Find, Of and Count look from the asking player's side, while Asking looks from the other
 * side through its own index. Set writes one direction only, so two friends take two calls; End
 * clears both at once.
 */
#include "backend/storage/Friendships.h"

namespace backend {

static constexpr std::int64_t DECLINED_KEPT_PER_PLAYER = 20;

Friendships::Friendships(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS friendships ("
        "id INTEGER PRIMARY KEY, player INTEGER, other INTEGER, status INTEGER, UNIQUE (player, other))");
    _database.Run("CREATE INDEX IF NOT EXISTS friendshipsByOther ON friendships (other, status)");
}

std::optional<Friendship> Friendships::Find(std::int64_t from, std::int64_t to) {
    const auto rows = _database.Run("SELECT status FROM friendships WHERE player = ? AND other = ?", {from, to});
    return rows.empty() ? std::nullopt : std::optional(Friendship(rows[0].Number(0)));
}

std::vector<Friendships::Entry> Friendships::Of(std::int64_t playerId) {
    std::vector<Entry> entries;
    for (const Row& row : _database.Run("SELECT other, status FROM friendships WHERE player = ?", {playerId}))
        entries.push_back({row.Number(0), Friendship(row.Number(1))});
    return entries;
}

std::vector<std::int64_t> Friendships::Asking(std::int64_t playerId) {
    std::vector<std::int64_t> ids;
    for (const Row& row : _database.Run("SELECT player FROM friendships WHERE other = ? AND status = ? ORDER BY id",
                                        {playerId, std::int64_t(Friendship::Pending)}))
        ids.push_back(row.Number(0));
    return ids;
}

std::int64_t Friendships::Count(std::int64_t playerId, Friendship status) {
    const auto rows = _database.Run("SELECT count(*) FROM friendships WHERE player = ? AND status = ?",
                                    {playerId, std::int64_t(status)});
    // Without GROUP BY, count(*) yields one row even when nothing matches, so at(0) holds and the
    // answer is 0.
    return rows.at(0).Number(0);
}

void Friendships::Set(std::int64_t from, std::int64_t to, Friendship status) {
    // REPLACE deletes the old row of this pair and inserts a new one with the highest id. The
    // order by id, here and in Asking, thus follows the last Set and not the first request.
    _database.Run("INSERT OR REPLACE INTO friendships (player, other, status) VALUES (?, ?, ?)",
                  {from, to, std::int64_t(status)});
    // Only requests that this player sent are trimmed: with 21 declined ones, the OFFSET skips the
    // newest 20 and the oldest goes. Find then returns nothing for it.
    _database.Run(
        "DELETE FROM friendships WHERE id IN "
        "(SELECT id FROM friendships WHERE player = ? AND status = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {from, std::int64_t(Friendship::Declined), DECLINED_KEPT_PER_PLAYER});
}

void Friendships::End(std::int64_t playerId, std::int64_t otherId) {
    _database.Run("DELETE FROM friendships WHERE (player = ?1 AND other = ?2) OR (player = ?2 AND other = ?1)",
                  {playerId, otherId});
}

}  // namespace backend
