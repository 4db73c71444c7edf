#include "backend/community/Tournament.h"

#include <chrono>

#include "backend/Call.h"
#include "backend/Days.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t LAST_PAID_PLACE = 10;
/// An area lists the prizes for the places 1, 2 and 3, and one for all further places.
constexpr std::int64_t LAST_LISTED_PLACE = 4;
/// In the profile, by area. A prize stays there until its box was taken, as the client reports with its "id".
constexpr const char* UNREAD_PRIZES = "weeklyAwards";
/// Ids of prizes grow downwards from here, and never meet those of other notifications.
constexpr std::int64_t FIRST_PRIZE_ID = -2;
/// A game that is not up to date never takes note of a prize, and shows it each time that it is told.
constexpr std::int64_t MOST_STARTS = 3;

std::int64_t NextMonday(std::int64_t unixTime) {
    using namespace std::chrono;
    const sys_days tomorrow = floor<days>(sys_seconds(seconds(unixTime))) + days(1);
    return sys_seconds(tomorrow + (Monday - weekday(tomorrow))).time_since_epoch().count();
}

bool IsNew(const Json& prize) { return prize["isNew"].BoolOr(true); }

std::int64_t NextPrizeId(const Json& unread) {
    std::int64_t next = FIRST_PRIZE_ID;
    for (const auto& [area, prizes] : unread.Members())
        for (const Json& prize : prizes.Items()) next = std::min(next, prize["id"].IntegerOr(0) - 1);
    return next;
}

void SetUnread(Account& account, const Json& prizes) {
    if (prizes.IsNull()) account.profile.Remove(UNREAD_PRIZES);
    else account.profile.Set(UNREAD_PRIZES, prizes);
}

}  // namespace

Tournament::Tournament(World& world) : _world(world) {
    _world.database.Run("CREATE TABLE IF NOT EXISTS tournament (endTime INTEGER)");
    _world.database.Run("CREATE TABLE IF NOT EXISTS tournamentFighters (player INTEGER PRIMARY KEY)");
}

const Json& Tournament::Rules() const { return _world.options["TournamentAwards"]; }

std::int64_t Tournament::EndTime() {
    auto rows = _world.database.Run("SELECT endTime FROM tournament");
    if (rows.empty())
        rows = _world.database.Run("INSERT INTO tournament VALUES (?) RETURNING endTime",
                                   {NextMonday(_world.calendar.UnixTime())});
    return rows.at(0).Number(0);
}

void Tournament::NoteEndedBattle(std::int64_t playerId) {
    _world.database.Run("INSERT OR IGNORE INTO tournamentFighters VALUES (?)", {playerId});
}

bool Tournament::HasFought(std::int64_t playerId) {
    return !_world.database.Run("SELECT player FROM tournamentFighters WHERE player = ?", {playerId}).empty();
}

void Tournament::CloseWeekIfOver() {
    const std::int64_t now = _world.calendar.UnixTime();
    if (!HasCome(EndTime(), 7 * SECONDS_PER_DAY, now)) return;
    for (const std::string_view area : {WORLD, CLANS}) PayBoard(area);

    _world.scores.ResetWeek();
    _world.database.Run("DELETE FROM tournamentFighters");
    _world.database.Run("UPDATE tournament SET endTime = ?", {NextMonday(now)});
}

/// The lowest entrant of the board that ended a battle this week; 0 if none did.
std::int64_t Tournament::LastFighterOf(std::string_view area) {
    const auto rows = _world.database.Run(
        "SELECT entrant FROM scores WHERE period = ?1 AND area = ?2 AND entrant IN ("
        "SELECT player FROM tournamentFighters WHERE ?2 <> 'clans' UNION "
        "SELECT clan FROM clanMembers JOIN tournamentFighters USING (player) WHERE ?2 = 'clans') "
        "ORDER BY score, entrant DESC LIMIT 1",
        {WEEK, area});
    return rows.empty() ? 0 : rows[0].Number(0);
}

/// Only a place above another fighter has been won, so one who plays alone gets nothing.
void Tournament::PayBoard(std::string_view area) {
    const std::int64_t last = LastFighterOf(area);
    for (const Standing& standing : _world.scores.Best(WEEK, area, LAST_PAID_PLACE)) {
        if (standing.entrant == last) break;
        const auto winners =
            area == CLANS ? _world.clans.Find(standing.entrant).value().members : std::vector{standing.entrant};
        for (const std::int64_t playerId : winners) {
            if (!HasFought(playerId)) continue;
            Account winner = _world.accounts.FindById(playerId).value();
            Pay(winner, area, standing.place);
        }
    }
}

void Tournament::Pay(Account& winner, std::string_view area, std::int64_t place) {
    const Json& award = Rules()[area][std::size_t(std::min(place, LAST_LISTED_PLACE) - 1)];
    Call payout(_world, winner);
    if (!payout.purse.Award(award["price"])) return;
    winner = payout.Player();

    Json unread = winner.profile[UNREAD_PRIZES], inArea = unread[area];
    inArea.Add(Json::Object({{"id", NextPrizeId(unread)},
                             {"place", place},
                             {"name", award["name"]},
                             {"price", award["price"]},
                             {"isNew", true}}));
    unread.Set(std::string(area), inArea);
    winner.profile.Set(UNREAD_PRIZES, unread);
    _world.accounts.Store(winner);
}

void Tournament::Welcome(Account& account) {
    if (const std::int64_t place = Rules()["newAccountPlace"].IntegerOr(0); place > 0) Pay(account, WORLD, place);
}

bool Tournament::HasAnnouncement(const Account& account) { return account.profile.Has(UNREAD_PRIZES); }

bool Tournament::HasNewAnnouncement(const Account& account) {
    for (const auto& [area, prizes] : account.profile[UNREAD_PRIZES].Members())
        if (std::ranges::any_of(prizes.Items(), IsNew)) return true;
    return false;
}

Json Tournament::Announce(Account& account, bool isStartOfRun) const {
    const Json unread = Rules()["isAnnounced"].BoolOr(true) ? account.profile[UNREAD_PRIZES] : Json();
    Json told, kept;
    for (const auto& [area, prizes] : unread.Members())
        for (Json prize : prizes.Items()) {
            if (isStartOfRun || IsNew(prize)) told.Edit(area).Add(prize);
            const std::int64_t starts = prize["starts"].IntegerOr(0) + std::int64_t(isStartOfRun);
            if (starts >= MOST_STARTS) continue;
            prize.Set("isNew", false);
            prize.Set("starts", starts);
            kept.Edit(area).Add(prize);
        }
    SetUnread(account, kept);
    return told;
}

void Tournament::Acknowledge(Account& account, std::int64_t id) {
    const Json unread = account.profile[UNREAD_PRIZES];
    Json kept;
    for (const auto& [area, prizes] : unread.Members())
        for (const Json& prize : prizes.Items())
            if (prize["id"] != id) kept.Edit(area).Add(prize);
    SetUnread(account, kept);
}

}  // namespace backend
