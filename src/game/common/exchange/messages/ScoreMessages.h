#pragma once
#include <string>

namespace Novaru::Global::Messages {

/// Requests from the server which players are online.
struct RequestPlayerActivityMessage {
    bool IsOn;
    std::string NameObject;
};

/// The leaderboards were shown or hidden.
struct ChangeDisplayScoresMessage {
    bool IsDisplay;
};

/// Scores have arrived, and their box is shown.
struct ScoresBoxActivatedMessage {};

/// The highlighted rows of the leaderboards can be animated.
struct ScoresHighlightedItemsReadyMessage {};

/// The highlighted rows of the friends list can be animated.
struct FriendsScoresHighlightedItemsReadyMessage {};

/// The awards of the weekly tournament have come or were taken.
struct WeeklyAwardsChangedMessage {};

/// This device has no games service.
struct GameCenterDisabledMessage {};

/// The scores of the sides of a battle were counted anew.
struct TeamScoreChangedMessage {};

}  // namespace Novaru::Global::Messages
