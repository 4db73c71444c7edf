#include "backend/storage/Clans.h"

#include <algorithm>

#include "backend/Days.h"
#include "backend/storage/Players.h"
#include "backend/storage/Scores.h"
#include "engine/text/Culture.h"
#include "engine/text/Visibility.h"

namespace backend {

/// A member who was last seen so long before another one stands behind those who still play, until they are back.
static constexpr std::int64_t LONGEST_ABSENCE = 30 * SECONDS_PER_DAY;

static std::string Folded(std::string_view name) { return engine::Culture().ToLower(name); }

static ClanApplication ApplicationOf(const Row& row) {
    return {row.Number(0), row.Number(1), row.Number(2), row.Number(3)};
}

Clans::Clans(Database& database, Players& players, Scores& scores)
    : _database(database), _players(players), _scores(scores) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS clans ("
        "id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT, foldedName TEXT UNIQUE, image TEXT)");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS clanMembers (id INTEGER PRIMARY KEY, player INTEGER UNIQUE, clan INTEGER)");
    _database.Run("CREATE INDEX IF NOT EXISTS membersByClan ON clanMembers (clan)");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS clanApplications (id INTEGER PRIMARY KEY AUTOINCREMENT, "
        "player INTEGER, clan INTEGER, createTime INTEGER, UNIQUE (player, clan))");
    _database.Run("CREATE INDEX IF NOT EXISTS applicationsByClan ON clanApplications (clan)");
}

std::optional<Clan> Clans::Find(std::int64_t clanId) {
    const auto rows = _database.Run("SELECT name, image FROM clans WHERE id = ?", {clanId});
    if (rows.empty()) return {};
    Clan clan{clanId, rows[0].Text(0), rows[0].Text(1), {}};
    const auto members = _database.Run(
        "SELECT player FROM clanMembers LEFT JOIN players ON players.id = player WHERE clan = ? "
        "ORDER BY ifnull(lastActiveTime, 0) < max(lastActiveTime) OVER () - ?, clanMembers.id",
        {clanId, LONGEST_ABSENCE});
    for (const Row& member : members) clan.members.push_back(member.Number(0));
    return clan;
}

std::optional<Clan> Clans::FirstOf(const std::vector<Row>& ids) {
    return ids.empty() ? std::nullopt : Find(ids[0].Number(0));
}

std::optional<Clan> Clans::Of(std::int64_t playerId) {
    return FirstOf(_database.Run("SELECT clan FROM clanMembers WHERE player = ?", {playerId}));
}

bool Clans::HasOneLike(std::string_view name) {
    return std::ranges::any_of(_database.Run("SELECT name FROM clans"), [look = engine::LookOf(name)](const Row& row) {
        return engine::LookOf(row.Text(0)) == look;
    });
}

std::vector<Clan> Clans::Search(std::string_view text, std::int64_t count) {
    std::vector<Clan> found;
    for (const Row& row : _database.Run(
             "SELECT id FROM clans WHERE instr(foldedName, ?) ORDER BY length(foldedName), foldedName LIMIT ?",
             {Folded(text), count}))
        found.push_back(Find(row.Number(0)).value());
    return found;
}

std::int64_t Clans::Create(std::string_view name, std::string_view image, std::int64_t founderId) {
    const auto rows = _database.Run("INSERT INTO clans (name, foldedName, image) VALUES (?, ?, ?) RETURNING id",
                                    {name, Folded(name), image});
    AddMember(rows.at(0).Number(0), founderId);
    return rows[0].Number(0);
}

void Clans::AddMember(std::int64_t clanId, std::int64_t playerId) {
    _database.Run("INSERT INTO clanMembers (player, clan) VALUES (?, ?)", {playerId, clanId});
    _players.RequireProfileReload(playerId);
    RecountClanOf(playerId);
}

void Clans::RemoveMember(std::int64_t playerId) {
    std::optional<Clan> clan = Of(playerId);
    if (!clan) return;
    const bool wasCommander = clan->Commander() == playerId;
    std::erase(clan->members, playerId);
    _database.Run("DELETE FROM clanMembers WHERE player = ?", {playerId});
    _database.Run("DELETE FROM clanApplications WHERE player = ?", {playerId});
    _players.RequireProfileReload(playerId);

    if (clan->members.empty()) {
        _database.Run("DELETE FROM clans WHERE id = ?", {clan->id});
        _database.Run("DELETE FROM clanApplications WHERE clan = ?", {clan->id});
        return _scores.RemoveClan(clan->id);
    }
    if (wasCommander) _players.RequireProfileReload(clan->Commander());
    RecountClanOf(clan->Commander());
}

void Clans::RecountClanOf(std::int64_t playerId) {
    const std::optional<Clan> clan = Of(playerId);
    if (!clan) return;
    for (const std::string_view period : {WEEK, ALL_TIME}) {
        std::int64_t sum = 0;
        for (const std::int64_t member : clan->members) sum += _scores.ScoreOf(period, WORLD, member);
        _scores.SetClanScore(period, clan->id, sum);
    }
}

bool Clans::HasApplied(std::int64_t playerId, std::int64_t clanId) {
    return !_database.Run("SELECT id FROM clanApplications WHERE player = ? AND clan = ?", {playerId, clanId}).empty();
}

void Clans::AddApplication(std::int64_t playerId, std::int64_t clanId, std::int64_t now) {
    _database.Run("INSERT INTO clanApplications (player, clan, createTime) VALUES (?, ?, ?)", {playerId, clanId, now});
}

std::vector<ClanApplication> Clans::ApplicationsTo(std::int64_t clanId) {
    std::vector<ClanApplication> applications;
    for (const Row& row : _database.Run("SELECT id, player, clan, createTime FROM clanApplications WHERE clan = ? "
                                        "AND player NOT IN (SELECT player FROM clanMembers) ORDER BY id",
                                        {clanId}))
        applications.push_back(ApplicationOf(row));
    return applications;
}

std::optional<ClanApplication> Clans::FindApplication(std::int64_t applicationId) {
    const auto rows =
        _database.Run("SELECT id, player, clan, createTime FROM clanApplications WHERE id = ?", {applicationId});
    return rows.empty() ? std::nullopt : std::optional(ApplicationOf(rows[0]));
}

void Clans::RemoveApplication(std::int64_t applicationId) {
    _database.Run("DELETE FROM clanApplications WHERE id = ?", {applicationId});
}

}  // namespace backend
