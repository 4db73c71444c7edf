#pragma once
#include "game/features/hangar/leaderboards/climb/ScoresAnimation.h"

namespace Novaru::Scores::Animation {

/// Replays the climb of a row that stands apart at the end of the list: scrolls to it, and counts its place and score.
class NumbersTransition : public ScoresAnimation {
public:
    bool Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
               ICanHazScore& rowToMove) override;
    engine::Routine Show() override;

private:
    engine::Routine MoveScroll(float duration);
    engine::Routine ScoreTransitioning(float duration);
    engine::Routine PlaceTransitioning(float duration);

    float _scrollDuration = 2, _transitionNumbersAnimationDuration = 5;
};

}  // namespace Novaru::Scores::Animation
