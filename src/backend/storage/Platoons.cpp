/*
 * Manages squads in tables that work together: membership rows tie players to platoons,
 * invitations wait to be told or taken, and a news row marks a player with something to fetch.
 * Joining, leaving and ending all pass through NoteChange, which finds its players in the
 * membership table and so must run while they are listed there. EndIdle and RemoveMissing judge
 * presence through one view and act through End and Leave. No method opens a transaction of its
 * own.
 */
#include "backend/storage/Platoons.h"

namespace backend {

Platoons::Platoons(Database& database) : _database(database) {
    _database.Run("CREATE TABLE IF NOT EXISTS platoons (id INTEGER PRIMARY KEY AUTOINCREMENT, owner INTEGER)");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS platoonPlayers (id INTEGER PRIMARY KEY, player INTEGER UNIQUE, platoon INTEGER)");
    _database.Run("CREATE INDEX IF NOT EXISTS platoonPlayersByPlatoon ON platoonPlayers (platoon)");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS platoonInvitations (player INTEGER, platoon INTEGER, createTime INTEGER, "
        "isTold INTEGER, PRIMARY KEY (player, platoon))");
    _database.Run("CREATE TABLE IF NOT EXISTS platoonNews (player INTEGER PRIMARY KEY)");
    _database.Run("CREATE TABLE IF NOT EXISTS platoonPresence (player INTEGER PRIMARY KEY, lastRoomTime INTEGER)");
    // MAX with two arguments is NULL as soon as one of them is, so each IFNULL falls back on the
    // other time: a room time of 500 and no activity give 500. Only a player with neither has
    // NULL. A TEMP view belongs to its connection, and a second Platoons on the same one would
    // fail here.
    _database.Run(
        "CREATE TEMP VIEW platoonPlayersSeen AS SELECT player, platoon, MAX(IFNULL(lastRoomTime, lastActiveTime), "
        "IFNULL(lastActiveTime, lastRoomTime)) AS lastTime FROM platoonPlayers LEFT JOIN platoonPresence USING "
        "(player) "
        "LEFT JOIN players ON players.id = player");
}

std::optional<Platoon> Platoons::Find(std::int64_t platoonId) {
    const auto owners = _database.Run("SELECT owner FROM platoons WHERE id = ?", {platoonId});
    if (owners.empty()) return {};
    Platoon platoon{.id = platoonId, .owner = owners[0].Number(0), .players = {}};
    // The owner has a membership row as well, which the loop leaves out.
    for (const Row& row : _database.Run("SELECT player FROM platoonPlayers WHERE platoon = ? ORDER BY id", {platoonId}))
        if (row.Number(0) != platoon.owner) platoon.players.push_back(row.Number(0));
    return platoon;
}

std::optional<Platoon> Platoons::Of(std::int64_t playerId) {
    const auto rows = _database.Run("SELECT platoon FROM platoonPlayers WHERE player = ?", {playerId});
    return rows.empty() ? std::nullopt : Find(rows[0].Number(0));
}

std::vector<std::int64_t> Platoons::AllPlayers() {
    std::vector<std::int64_t> players;
    for (const Row& row : _database.Run("SELECT player FROM platoonPlayers")) players.push_back(row.Number(0));
    return players;
}

// ---- coming and going

void Platoons::Create(std::int64_t owner) {
    // The player column is UNIQUE, so an old membership must go before AddPlayer inserts the new
    // one.
    Leave(owner);
    AddPlayer(_database.Run("INSERT INTO platoons (owner) VALUES (?) RETURNING id", {owner}).at(0).Number(0), owner);
}

void Platoons::Join(std::int64_t platoonId, std::int64_t playerId) {
    Leave(playerId);
    AddPlayer(platoonId, playerId);
}

void Platoons::AddPlayer(std::int64_t platoonId, std::int64_t playerId) {
    _database.Run("INSERT INTO platoonPlayers (player, platoon) VALUES (?, ?)", {playerId, platoonId});
    // After the insert, so that the newcomer is noted along with the others.
    NoteChange(platoonId);
}

void Platoons::Leave(std::int64_t playerId) {
    const auto platoon = Of(playerId);
    if (!platoon) return;
    if (platoon->owner == playerId) return End(platoon->id);
    // Before the delete, so that the one who leaves gets news too.
    NoteChange(platoon->id);
    _database.Run("DELETE FROM platoonPlayers WHERE player = ?", {playerId});
}

void Platoons::End(std::int64_t platoonId) {
    NoteChange(platoonId);
    _database.Run("DELETE FROM platoonInvitations WHERE platoon = ?", {platoonId});
    _database.Run("DELETE FROM platoonPlayers WHERE platoon = ?", {platoonId});
    _database.Run("DELETE FROM platoons WHERE id = ?", {platoonId});
}

// ---- invitations

void Platoons::Invite(std::int64_t platoonId, std::int64_t playerId, std::int64_t now) {
    // The new row starts with isTold 0, so a repeated invitation is told again.
    _database.Run("INSERT OR REPLACE INTO platoonInvitations (player, platoon, createTime, isTold) VALUES (?, ?, ?, 0)",
                  {playerId, platoonId, now});
    _database.Run("INSERT OR IGNORE INTO platoonNews (player) VALUES (?)", {playerId});
}

bool Platoons::TakeInvitation(std::int64_t platoonId, std::int64_t playerId, std::int64_t madeSince) {
    // An invitation that is too old is deleted as well; the time only decides the answer.
    const auto rows = _database.Run(
        "DELETE FROM platoonInvitations WHERE player = ? AND platoon = ? RETURNING createTime", {playerId, platoonId});
    return !rows.empty() && rows[0].Number(0) >= madeSince;
}

std::vector<PlatoonInvitation> Platoons::TakeUntoldInvitations(std::int64_t playerId, std::int64_t madeSince) {
    std::vector<PlatoonInvitation> invitations;
    for (const Row& row :
         _database.Run("SELECT platoon, owner, createTime FROM platoonInvitations JOIN platoons ON id = platoon "
                       "WHERE player = ? AND createTime >= ? AND NOT isTold ORDER BY createTime",
                       {playerId, madeSince}))
        invitations.push_back({row.Number(0), row.Number(1), row.Number(2)});
    // This also marks the outdated invitations, which the query above passed over.
    _database.Run("UPDATE platoonInvitations SET isTold = 1 WHERE player = ?", {playerId});
    return invitations;
}

// ---- news

void Platoons::NoteChange(std::int64_t platoonId) {
    // IGNORE keeps one row per player, so several changes before a TakeNews count as one.
    _database.Run("INSERT OR IGNORE INTO platoonNews SELECT player FROM platoonPlayers WHERE platoon = ?", {platoonId});
}

void Platoons::NoteLogin(std::int64_t playerId) {
    _database.Run("INSERT OR IGNORE INTO platoonNews SELECT player FROM platoonPlayers WHERE player = ?", {playerId});
}

bool Platoons::TakeNews(std::int64_t playerId) {
    // RETURNING yields a row only if one was deleted, so a single statement both asks and clears.
    return !_database.Run("DELETE FROM platoonNews WHERE player = ? RETURNING player", {playerId}).empty();
}

// ---- the lifetime

void Platoons::NoteInRoom(std::int64_t playerId, std::int64_t time) {
    _database.Run("INSERT OR REPLACE INTO platoonPresence (player, lastRoomTime) VALUES (?, ?)", {playerId, time});
}

void Platoons::EndIdle(std::int64_t since) {
    // Run hands over the complete list before End changes the tables. A platoon whose players all
    // lack a time is idle too, as a comparison with NULL is not true.
    for (const Row& row : _database.Run("SELECT id FROM platoons WHERE NOT EXISTS (SELECT 1 FROM platoonPlayersSeen "
                                        "WHERE platoon = platoons.id AND lastTime > ?)",
                                        {since}))
        End(row.Number(0));
}

void Platoons::RemoveMissing(std::int64_t since) {
    // With a since of 1000, a last time of 1000 is missing and 1001 is present. A platoon with
    // nobody present is left to EndIdle. If the owner is missing, Leave ends the platoon, and for
    // later rows of it Leave finds nothing and returns.
    for (const Row& row :
         _database.Run("SELECT player FROM platoonPlayersSeen AS missing WHERE lastTime <= ?1 AND EXISTS "
                       "(SELECT 1 FROM platoonPlayersSeen WHERE platoon = missing.platoon AND "
                       "lastTime > ?1) AND EXISTS (SELECT 1 FROM battles WHERE battles.player = missing.player AND "
                       "NOT isSettled)",
                       {since}))
        Leave(row.Number(0));
}

}  // namespace backend
