/*
 * Sorts a copy of the players' rows once, by side and then by merit, so that each team is one
 * unbroken run in which places can be counted. Outside a team battle all players share side 0.
 * IsTeamBattle must not change during a Ranking's life, since the order rests on it.
 */
#include "game/features/battle/core/Ranking.h"

#include "game/features/report/BattleStanding.h"

namespace {
int SideOf(const PlayerStat& player) { return *BattleStanding::IsTeamBattle ? player.teamId : 0; }

/// Equal players stand in the order of their ids, since each game lists them in an order of its own.
bool RanksHigher(const PlayerStat& first, const PlayerStat& second) {
    // Score and kills are swapped between the two tuples, so more of them ranks higher, while
    // fewer deaths and a lower id do. At equal score and kills, 3 deaths stand above 5.
    return std::tuple(SideOf(first), second.score, second.kills, first.deaths, first.playerId) <
           std::tuple(SideOf(second), first.score, first.kills, second.deaths, second.playerId);
}

std::vector<PlayerStat> CopyOf(const Ranking::Rows& rows) {
    std::vector<PlayerStat> copy;
    for (const auto& [playerId, row] : rows) copy.push_back(*row);
    return copy;
}
}  // namespace

Ranking::Ranking(std::vector<PlayerStat> rows) : _rows(std::move(rows)) { std::ranges::sort(_rows, RanksHigher); }

Ranking::Ranking(const Rows& rows) : Ranking(CopyOf(rows)) {}

std::span<const PlayerStat> Ranking::Team(int teamId) const {
    // A binary search, which works because the side is the first key of the sort. The span points
    // into _rows and is valid only while this Ranking lives.
    return std::ranges::equal_range(_rows, *BattleStanding::IsTeamBattle ? teamId : 0, {}, SideOf);
}

std::optional<int> Ranking::PlaceOf(int playerId) const {
    const auto row = std::ranges::find(_rows, playerId, &PlayerStat::playerId);
    if (row == _rows.end()) return std::nullopt;
    // Both pointers lie in _rows, so their distance is the number of teammates ahead: with two
    // ahead the place is 3.
    return 1 + int(&*row - Team(row->teamId).data());
}
