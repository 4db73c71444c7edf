#include "backend/storage/Answers.h"

#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

/// A client retries a request before it sends the next, so a few are plenty; of long ones, the last four.
constexpr std::int64_t ANSWERS_PER_PLAYER = 32, BYTES_PER_PLAYER = 64 << 10, LAST_ANSWERS = 4;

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
        "DELETE FROM answers WHERE id IN (SELECT id FROM (SELECT id, row_number() OVER newest AS place, "
        "sum(length(answer)) OVER newest AS size FROM answers WHERE player = ? WINDOW newest AS (ORDER BY id DESC)) "
        "WHERE place > ? OR (size > ? AND place > ?))",
        {playerId, ANSWERS_PER_PLAYER, BYTES_PER_PLAYER, LAST_ANSWERS});
}

}  // namespace backend
