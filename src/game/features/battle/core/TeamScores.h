#pragma once
#include "realtime/types/Value.h"

struct PlayerStat;

/// The scores of a battle's two teams, including the points of players who have left. It is stored as one property of
/// the room: the two scores, then for each present unit its player id and the points that were counted for it. From
/// these a new master continues without counting any points twice.
class TeamScores {
public:
    /// None if the value cannot be a battle's scores: any member of a room may write its properties.
    static std::optional<TeamScores> From(const realtime::Value& value);
    realtime::Value ToValue() const;

    int Of(int teamId) const { return _totals.at(teamId); }
    /// Adds what a unit has gained since the last call; `row` holds its whole score. A lower score than before is out
    /// of date, and is ignored.
    void Count(const PlayerStat& row);
    /// The unit has left, and its player id may be given to another. Its team keeps what it has earned.
    void Forget(int playerId) { _counted.erase(playerId); }

private:
    std::array<int, 2> _totals{};
    std::map<int, int> _counted;
};
