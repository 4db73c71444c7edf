/*
 * Maps players to their login data and addresses back to players. Store and FindByEmail lower the
 * address in the same way, so that the comparison in SQL can be exact; FindByEmail reads only the
 * player's id and leaves the rest to Of.
 */
#include "backend/storage/Logins.h"

#include <vector>

#include "engine/text/Culture.h"

namespace backend {

Logins::Logins(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS logins (player INTEGER PRIMARY KEY, email TEXT UNIQUE, passwordHash TEXT, "
        "wrongPasswords INTEGER, lockedAt INTEGER)");
}

Login Logins::Of(std::int64_t playerId) {
    const auto rows =
        _database.Run("SELECT email, passwordHash, wrongPasswords, lockedAt FROM logins WHERE player = ?", {playerId});
    if (rows.empty()) return {.playerId = playerId};
    return {playerId, rows[0].Text(0), rows[0].Text(1), rows[0].Number(2), rows[0].Number(3)};
}

std::optional<Login> Logins::FindByEmail(std::string_view email) {
    const auto rows = _database.Run("SELECT player FROM logins WHERE email = ?", {engine::Culture().ToLower(email)});
    return rows.empty() ? std::nullopt : std::optional(Of(rows[0].Number(0)));
}

void Logins::Store(const Login& login) {
    // An empty address becomes NULL, since UNIQUE admits many NULLs but no text twice. The
    // conflict clause covers the player's own row alone: an address that another player holds
    // makes Run throw.
    _database.Run(
        "INSERT INTO logins VALUES (?1, nullif(?2, ''), ?3, ?4, ?5) ON CONFLICT (player) DO UPDATE SET "
        "email = nullif(?2, ''), passwordHash = ?3, wrongPasswords = ?4, lockedAt = ?5",
        {login.playerId, engine::Culture().ToLower(login.email), login.passwordHash, login.wrongPasswords,
         login.lockedAt});
}

}  // namespace backend
