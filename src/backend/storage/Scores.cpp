#include "backend/storage/Scores.h"

namespace backend {

Scores::Scores(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS scores (entrant INTEGER, area TEXT, period TEXT, score INTEGER, "
        "PRIMARY KEY (entrant, area, period)) WITHOUT ROWID");
    _database.Run("CREATE INDEX IF NOT EXISTS boards ON scores (period, area, score DESC, entrant)");
}

void Scores::Put(std::string_view period, std::string_view area, std::int64_t entrant, std::int64_t score) {
    _database.Run("INSERT OR REPLACE INTO scores (entrant, area, period, score) VALUES (?, ?, ?, ?)",
                  {entrant, area, period, score});
}

bool Scores::SetExperience(std::int64_t playerId, std::int64_t experience) {
    const auto known = _database.Run(
        "SELECT score FROM scores WHERE entrant = ? AND area = 'world' AND period = 'allTime'", {playerId});
    if (known.empty()) {
        Put(ALL_TIME, WORLD, playerId, experience);
        Put(WEEK, WORLD, playerId, 0);
        return true;
    }
    const std::int64_t earned = experience - known[0].Number(0);
    if (earned == 0) return false;
    _database.Run("UPDATE scores SET score = max(score + ?, 0) WHERE entrant = ? AND area = 'world'",
                  {earned, playerId});
    return true;
}

void Scores::SetClanScore(std::string_view period, std::int64_t clanId, std::int64_t score) {
    Put(period, CLANS, clanId, score);
}

void Scores::RemoveClan(std::int64_t clanId) {
    _database.Run("DELETE FROM scores WHERE entrant = ? AND area = 'clans'", {clanId});
}

void Scores::ResetWeek() { _database.Run("UPDATE scores SET score = 0 WHERE period = 'week' AND score > 0"); }

std::int64_t Scores::ScoreOf(std::string_view period, std::string_view area, std::int64_t entrant) {
    const auto rows = _database.Run("SELECT score FROM scores WHERE entrant = ? AND area = ? AND period = ?",
                                    {entrant, area, period});
    return rows.empty() ? 0 : rows[0].Number(0);
}

std::vector<Standing> Scores::Best(std::string_view period, std::string_view area, std::int64_t count) {
    std::vector<Standing> best;
    for (const Row& row : _database.Run(
             "SELECT entrant, score FROM scores WHERE period = ? AND area = ? ORDER BY score DESC, entrant LIMIT ?",
             {period, area, count}))
        best.push_back({row.Number(0), row.Number(1), std::ssize(best) + 1});
    return best;
}

std::optional<Standing> Scores::Find(std::string_view period, std::string_view area, std::int64_t entrant) {
    const auto rows = _database.Run(
        "SELECT score, "  // two counts, each over one plain range of the index
        "(SELECT count(*) FROM scores WHERE period = ?1 AND area = ?2 AND score > own.score) + "
        "(SELECT count(*) FROM scores WHERE period = ?1 AND area = ?2 AND score = own.score AND entrant < ?3) "
        "FROM scores AS own WHERE entrant = ?3 AND area = ?2 AND period = ?1",
        {period, area, entrant});
    if (rows.empty()) return {};
    return Standing{entrant, rows[0].Number(0), rows[0].Number(1) + 1};
}

}  // namespace backend
