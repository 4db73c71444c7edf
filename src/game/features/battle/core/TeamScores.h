#pragma once
#include "realtime/types/Value.h"

struct PlayerStat;

/// The scores of a battle's two teams, with what was earned by those who have left. The room keeps it as one property:
/// the two scores, then for each unit that is there its player id and how much of them is its own. With that, a new
/// master goes on where the last one stopped, and counts nothing twice.
class TeamScores {
public:
    /// None if the value cannot be a battle's scores: any member of a room may write its properties.
    static std::optional<TeamScores> From(const realtime::Value& value);
    realtime::Value ToValue() const;

    int Of(int teamId) const { return _totals.at(teamId); }
    /// Takes the whole score that a unit has by now. It never falls: a lower one is only not known yet.
    void Count(const PlayerStat& row);
    /// The unit has left, and its player id may be given to another. Its team keeps what it has earned.
    void Forget(int playerId) { _counted.erase(playerId); }

private:
    std::array<int, 2> _totals{};
    std::map<int, int> _counted;
};
