#include <algorithm>

#include "backend/community/Records.h"
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t BOARD_LENGTH = 20;

Json RowOf(World& world, const Pool& pool, const Standing& standing) {
    Json row = pool.area == CLANS ? ClanRecord(world, world.clans.Find(standing.entrant).value())
                                  : PlayerRecord(world, standing.entrant);
    row.Set("score", WireScore(standing.score));
    row.Set("place", standing.place);
    return row;
}

/// The best, then the own row if it is lower.
Json RowsOf(World& world, std::string_view period, const Pool& pool, std::int64_t ownId) {
    std::vector<Standing> standings = world.scores.Best(period, pool, BOARD_LENGTH);
    if (std::ranges::count(standings, ownId, &Standing::entrant) == 0)
        if (const auto own = world.scores.Find(period, pool, ownId)) standings.push_back(*own);

    Json rows = Json::Array();
    for (const Standing& standing : standings) rows.Add(RowOf(world, pool, standing));
    return rows;
}

/// The client sends its name and score. Both are the server's to know, so it only answers with the boards.
void SendBoards(Call& call) {
    World& world = call.world;
    const std::int64_t playerId = call.Player().playerId;
    const auto clan = world.clans.Of(playerId);
    const std::int64_t clanId = clan ? clan->id : 0;
    std::vector<Pool> pools = PoolsOf(world.players.HomeOf(playerId));
    pools.push_back({CLANS});

    Json stats = Json::Object();
    for (const std::string_view period : {WEEK, ALL_TIME}) {
        Json boards = Json::Object();
        for (const Pool& pool : pools) {
            const Json rows = RowsOf(world, period, pool, pool.area == CLANS ? clanId : playerId);
            if (rows.Size() > 0)
                boards.Set(std::string(pool.area), Json::Object({{"name", pool.name}, {"leaderBoard", rows}}));
        }
        stats.Set(std::string(period), boards);
    }
    call.answer.Set("stats", stats);
}

void SendTournamentInfo(Call& call) { call.answer.Set("endTime", call.world.tournament.EndTime()); }

}  // namespace

void AddBoardPaths(Paths& paths) {
    paths["/statistics/setScore"] = SendBoards;
    paths["/tournament/info"] = SendTournamentInfo;
}

}  // namespace backend
