/*
 * Finds the rows that belong to a leaderboard change and formats the change as text.
 */
#include "game/features/hangar/leaderboards/climb/LeaderboardDelta.h"

#include "engine/text/Format.h"

namespace Novaru::Scores::Animation {

std::string LeaderboardItem::ToString() const {
    return engine::Format("[{0}: place = {1}, score = {2}]", "LeaderboardItem", place, score);
}

// For "friends" the period is ignored and the second argument itself is returned. The result is a
// reference, so the answers passed in must outlive its use.
const engine::Json& LeaderboardDelta::RowsIn(const engine::Json& stats, const engine::Json& friends) const {
    return area == "friends" ? friends : stats[time][area]["leaderBoard"];
}

std::string LeaderboardDelta::ToString() const {
    return engine::Format(
        "[{0}: time = {1}, area = {2}, oldLeaderboardItem = {3}, newLeaderboardItem = {4}, PlaceDelta = {5}, "
        "ScoreDelta = {6}, animation = {7}]",
        "LeaderboardDelta", time, area, oldLeaderboardItem, newLeaderboardItem, PlaceDelta(), ScoreDelta(), animation);
}

}  // namespace Novaru::Scores::Animation
