#include "backend/site/PageVisits.h"

#include "engine/crypto/Digest.h"

namespace backend {

using engine::RandomSecretHex;
using engine::Sha256Hex;

namespace {
constexpr std::int64_t KEY_SECONDS = 60, VISIT_SECONDS = 86'400, MOST_VISITS_OF_PLAYER = 10;
constexpr std::size_t SECRET_BYTES = 24;
}  // namespace

void PageVisits::SetUp(Database& database) {
    database.Run(
        "CREATE TEMP TABLE pageVisits (id INTEGER PRIMARY KEY, player INTEGER, token TEXT, madeAt INTEGER, "
        "key TEXT UNIQUE, visit TEXT UNIQUE, browser TEXT)");
}

std::string PageVisits::MakeKey(const Session& session) {
    const std::string key = RandomSecretHex(SECRET_BYTES);
    _database.Run("INSERT INTO pageVisits (player, token, madeAt, key) VALUES (?, ?, ?, ?)",
                  {session.playerId, session.token, _unixTime, Sha256Hex(key)});
    _database.Run(
        "DELETE FROM pageVisits WHERE madeAt <= ?1 OR player = ?2 AND id NOT IN "
        "(SELECT id FROM pageVisits WHERE player = ?2 ORDER BY id DESC LIMIT ?3)",
        {_unixTime - VISIT_SECONDS, session.playerId, MOST_VISITS_OF_PLAYER});
    return key;
}

std::optional<std::string> PageVisits::Begin(std::string_view key, std::string_view browser) {
    std::string id = RandomSecretHex(SECRET_BYTES);
    const auto begun = _database.Run(
        "UPDATE pageVisits SET visit = ?, browser = ? WHERE key = ? AND visit IS NULL AND madeAt > ? RETURNING 1",
        {Sha256Hex(id), Sha256Hex(browser), Sha256Hex(key), _unixTime - KEY_SECONDS});
    if (!begun.empty()) return id;
    _database.Run("DELETE FROM pageVisits WHERE key = ?", {Sha256Hex(key)});
    return {};
}

std::optional<PageVisits::Session> PageVisits::Find(std::string_view id, std::string_view browser) {
    const auto rows =
        _database.Run("SELECT player, token FROM pageVisits WHERE visit = ? AND browser = ? AND madeAt > ?",
                      {Sha256Hex(id), Sha256Hex(browser), _unixTime - VISIT_SECONDS});
    return rows.empty() ? std::nullopt : std::optional(Session{rows[0].Number(0), rows[0].Text(1)});
}

}  // namespace backend
