#include "backend/storage/Answers.h"

#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

/// A client retries a request before it sends the next, so a few are plenty.
constexpr std::int64_t ANSWERS_PER_PLAYER = 32;

}  // namespace

Answers::Answers(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS answers (id INTEGER PRIMARY KEY, player INTEGER, request TEXT, answer TEXT)");
    _database.Run("CREATE INDEX IF NOT EXISTS answersByPlayer ON answers (player)");
}

std::optional<std::string> Answers::Find(std::int64_t playerId, std::string_view request) {
    const auto rows =
        _database.Run("SELECT answer FROM answers WHERE player = ? AND request = ?", {playerId, Sha256Hex(request)});
    return rows.empty() ? std::nullopt : std::optional(rows[0].Text(0));
}

void Answers::Keep(std::int64_t playerId, std::string_view request, std::string_view answer) {
    _database.Run("INSERT INTO answers (player, request, answer) VALUES (?, ?, ?)",
                  {playerId, Sha256Hex(request), answer});
    _database.Run(
        "DELETE FROM answers WHERE id IN (SELECT id FROM answers WHERE player = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {playerId, ANSWERS_PER_PLAYER});
}

}  // namespace backend
