#pragma once
#include "engine/Engine.h"
#include "game/features/report/PlayerStat.h"

/// Players in the order of the score table: each team by itself, best first. In a deathmatch all are one team. The
/// table shows this order during the battle and at its end, and the player's reported place comes from it.
class Ranking {
public:
    using Rows = engine::OrderedMap<int, std::shared_ptr<PlayerStat>>;

    Ranking() = default;
    explicit Ranking(std::vector<PlayerStat> rows);
    Ranking(const Rows& rows);

    std::size_t Size() const { return _rows.size(); }
    std::span<const PlayerStat> Team(int teamId) const;
    /// From 1, within the player's team; none if he is not listed.
    std::optional<int> PlaceOf(int playerId) const;

private:
    std::vector<PlayerStat> _rows;
};
