#include "backend/storage/Scores.h"

namespace backend {

std::vector<Pool> PoolsOf(const Home& home) {
    std::vector<Pool> pools{{WORLD}};
    std::string key;
    for (const auto& [area, name] : {std::pair{COUNTRY, home.country}, {REGION, home.region}, {CITY, home.city}}) {
        key += name + '\n';
        if (!name.empty()) pools.push_back({area, key, name});
    }
    return pools;
}

Scores::Scores(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS scores (entrant INTEGER, area TEXT, period TEXT, pool TEXT, name TEXT, "
        "score INTEGER, PRIMARY KEY (entrant, area, period)) WITHOUT ROWID");
    _database.Run("CREATE INDEX IF NOT EXISTS boards ON scores (period, area, pool, score DESC, entrant)");
}

void Scores::Put(std::string_view period, const Pool& pool, std::int64_t entrant, std::int64_t score) {
    _database.Run("INSERT OR REPLACE INTO scores VALUES (?, ?, ?, ?, ?, ?)",
                  {entrant, pool.area, period, pool.key, pool.name, score});
}

bool Scores::SetExperience(std::int64_t playerId, std::int64_t experience) {
    const auto known = _database.Run(
        "SELECT score FROM scores WHERE entrant = ? AND area = 'world' AND period = 'allTime'", {playerId});
    if (known.empty()) {
        Put(ALL_TIME, {WORLD}, playerId, experience);
        Put(WEEK, {WORLD}, playerId, 0);
        return true;
    }
    const std::int64_t earned = experience - known[0].Number(0);
    if (earned == 0) return false;
    _database.Run("UPDATE scores SET score = max(score + ?, 0) WHERE entrant = ? AND area <> 'clans'",
                  {earned, playerId});
    return true;
}

void Scores::Move(std::int64_t playerId, const Home& home) {
    _database.Run("DELETE FROM scores WHERE entrant = ? AND area NOT IN ('world', 'clans')", {playerId});
    for (const std::string_view period : {WEEK, ALL_TIME})
        for (const Pool& pool : PoolsOf(home)) Put(period, pool, playerId, ScoreOf(period, WORLD, playerId));
}

void Scores::SetClanScore(std::string_view period, std::int64_t clanId, std::int64_t score) {
    Put(period, {CLANS}, clanId, score);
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

std::vector<Standing> Scores::Best(std::string_view period, const Pool& pool, std::int64_t count) {
    std::vector<Standing> best;
    for (const Row& row : _database.Run("SELECT entrant, score FROM scores WHERE period = ? AND area = ? AND pool = ? "
                                        "ORDER BY score DESC, entrant LIMIT ?",
                                        {period, pool.area, pool.key, count}))
        best.push_back({row.Number(0), row.Number(1), std::ssize(best) + 1});
    return best;
}

std::optional<Standing> Scores::Find(std::string_view period, const Pool& pool, std::int64_t entrant) {
    const auto rows = _database.Run(
        "SELECT score, "  // two counts, each over one plain range of the index
        "(SELECT count(*) FROM scores WHERE period = ?1 AND area = ?2 AND pool = ?3 AND score > own.score) + "
        "(SELECT count(*) FROM scores WHERE period = ?1 AND area = ?2 AND pool = ?3 AND score = own.score "
        "AND entrant < ?4) "
        "FROM scores AS own WHERE entrant = ?4 AND area = ?2 AND period = ?1 AND pool = ?3",
        {period, pool.area, pool.key, entrant});
    if (rows.empty()) return {};
    return Standing{entrant, rows[0].Number(0), rows[0].Number(1) + 1};
}

std::vector<Pool> Scores::PoolsIn(std::string_view area) {
    std::vector<Pool> pools;
    for (const Row& row :
         _database.Run("SELECT pool, name FROM scores WHERE period = 'week' AND area = ? GROUP BY pool", {area}))
        pools.push_back({area, row.Text(0), row.Text(1)});
    return pools;
}

}  // namespace backend
