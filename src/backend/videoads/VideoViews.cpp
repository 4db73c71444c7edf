#include "backend/videoads/VideoViews.h"

#include "engine/crypto/Digest.h"

namespace backend {

using engine::RandomSecretHex;
using engine::Sha256Hex;

void VideoViews::SetUp(Database& database) {
    database.Run("CREATE TABLE IF NOT EXISTS videoTokens (id INTEGER PRIMARY KEY, digest TEXT UNIQUE, ends INTEGER)");
    database.Run(
        "CREATE TABLE IF NOT EXISTS videoViews (id INTEGER PRIMARY KEY, receipt TEXT UNIQUE, token TEXT, "
        "reports TEXT DEFAULT '')");
}

std::string VideoViews::IssueToken() {
    const std::string token = RandomSecretHex(24);
    _database.Run("INSERT INTO videoTokens (digest, ends) VALUES (?, ?)",
                  {Sha256Hex(token), _unixTime + TOKEN_SECONDS});
    _database.Run("DELETE FROM videoTokens WHERE ends <= ? OR id <= (SELECT max(id) FROM videoTokens) - ?",
                  {_unixTime, KEPT_TOKENS});
    return token;
}

bool VideoViews::IsValid(std::string_view token) {
    return !_database.Run("SELECT 1 FROM videoTokens WHERE digest = ? AND ends > ?", {Sha256Hex(token), _unixTime})
                .empty();
}

std::string VideoViews::Offer(std::string_view token) {
    std::string receipt = "view/" + RandomSecretHex(8);
    _database.Run("INSERT INTO videoViews (receipt, token) VALUES (?, ?)", {receipt, Sha256Hex(token)});
    _database.Run("DELETE FROM videoViews WHERE id <= (SELECT max(id) FROM videoViews) - ?", {KEPT_VIEWS});
    return receipt;
}

bool VideoViews::Note(std::string_view token, std::string_view receipt, std::string_view report) {
    constexpr std::size_t LONGEST_REPORT = 64;
    return !_database
                .Run(
                    "UPDATE videoViews SET reports = substr(reports || ? || char(10), 1, 1000) WHERE receipt = ? AND "
                    "token = ? RETURNING 1",
                    {report.substr(0, LONGEST_REPORT), receipt, Sha256Hex(token)})
                .empty();
}

std::vector<std::string> VideoViews::All() {
    std::vector<std::string> views;
    for (const Row& row : _database.Run("SELECT reports FROM videoViews ORDER BY id")) views.push_back(row.Text(0));
    return views;
}

}  // namespace backend
