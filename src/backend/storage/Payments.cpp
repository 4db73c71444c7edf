/*
 * Records each purchase under the SHA-256 digest of its token. Keep and FindPayer hash alike, so a
 * token can be looked up though it is not stored.
 */
#include "backend/storage/Payments.h"

#include "engine/crypto/Digest.h"

namespace backend {

using engine::Sha256Hex;

Payments::Payments(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS payments (token TEXT PRIMARY KEY, player INTEGER, product TEXT, paidAt INTEGER)");
}

std::optional<std::int64_t> Payments::FindPayer(std::string_view token) {
    const auto rows = _database.Run("SELECT player FROM payments WHERE token = ?", {Sha256Hex(token)});
    return rows.empty() ? std::nullopt : std::optional(rows[0].Number(0));
}

bool Payments::HasPaid(std::int64_t playerId) {
    return !_database.Run("SELECT 1 FROM payments WHERE player = ? LIMIT 1", {playerId}).empty();
}

std::int64_t Payments::LastPaidAt(std::int64_t playerId) {
    // The max over no rows is NULL, which ifnull turns into 0. An aggregate gives one row in any
    // case, so [0] exists.
    return _database.Run("SELECT ifnull(max(paidAt), 0) FROM payments WHERE player = ?", {playerId})[0].Number(0);
}

void Payments::Keep(std::string_view token, std::int64_t playerId, std::string_view productId, std::int64_t paidAt) {
    // The digest is the primary key, so a second Keep for the same token throws and leaves the
    // first payer in place.
    _database.Run("INSERT INTO payments (token, player, product, paidAt) VALUES (?, ?, ?, ?)",
                  {Sha256Hex(token), playerId, productId, paidAt});
}

}  // namespace backend
