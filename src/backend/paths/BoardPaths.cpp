#include <algorithm>

#include "backend/community/Records.h"
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t BOARD_LENGTH = 20;

Json RowOf(World& world, std::string_view area, const Standing& standing) {
    Json row = area == CLANS ? ClanRecord(world, world.clans.Find(standing.entrant).value())
                             : PlayerRecord(world, standing.entrant);
    row.Set("score", WireScore(standing.score));
    row.Set("place", standing.place);
    return row;
}

/// The best, then the own row if it is lower.
Json RowsOf(World& world, std::string_view period, std::string_view area, std::int64_t ownId) {
    std::vector<Standing> standings = world.scores.Best(period, area, BOARD_LENGTH);
    if (std::ranges::count(standings, ownId, &Standing::entrant) == 0)
        if (const auto own = world.scores.Find(period, area, ownId)) standings.push_back(*own);

    Json rows = Json::Array();
    for (const Standing& standing : standings) rows.Add(RowOf(world, area, standing));
    return rows;
}

/// The client sends its name and score. Both are the server's to know, so it only answers with the boards. There are
/// none of countries, regions and cities, since the server cannot find out where a player lives.
void SendBoards(Call& call) {
    World& world = call.world;
    const std::int64_t playerId = call.Player().playerId;
    const auto clan = world.clans.Of(playerId);
    const std::int64_t clanId = clan ? clan->id : 0;

    Json stats = Json::Object();
    for (const std::string_view period : {WEEK, ALL_TIME}) {
        Json boards = Json::Object();
        for (const auto& [area, ownId] : {std::pair{WORLD, playerId}, {CLANS, clanId}}) {
            const Json rows = RowsOf(world, period, area, ownId);
            if (rows.Size() > 0) boards.Set(std::string(area), Json::Object({{"name", ""}, {"leaderBoard", rows}}));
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
