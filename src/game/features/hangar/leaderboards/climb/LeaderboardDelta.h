#pragma once
#include "engine/Engine.h"

namespace Novaru::Scores::Animation {

/// The player's place and score on one leaderboard.
struct LeaderboardItem {
    int place = 0, score = 0;

    std::string ToString() const;
};

/// How a climb is replayed: the row overtakes others, or only its numbers change.
NAMED_ENUM(Animation, int, ChangePlace, TransitionNumbers)

/// The change on one leaderboard since the player last saw it.
struct LeaderboardDelta {
    std::string time;  // the period's key; empty for the friends
    std::string area;
    LeaderboardItem oldLeaderboardItem, newLeaderboardItem;
    std::optional<Animation> animation = {};

    /// Positive for a climb.
    int PlaceDelta() const { return oldLeaderboardItem.place - newLeaderboardItem.place; }
    std::int64_t ScoreDelta() const { return std::int64_t(newLeaderboardItem.score) - oldLeaderboardItem.score; }
    /// The rows of its leaderboard in the server's answers; null if they have none.
    const engine::Json& RowsIn(const engine::Json& stats, const engine::Json& friends) const;
    std::string ToString() const;
};

}  // namespace Novaru::Scores::Animation
