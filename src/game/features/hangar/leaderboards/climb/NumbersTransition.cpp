/*
 * Replays a climb without reordering any rows. Setup rewinds the list to its start and the row to
 * its old place and score; Show then scrolls to the row, counts both numbers while it grows, and
 * shrinks it again.
 */
#include "game/features/hangar/leaderboards/climb/NumbersTransition.h"

#include "game/features/hangar/leaderboards/pages/ScoresItem.h"

COMPONENT(Novaru::Scores::Animation::NumbersTransition, _scrollDuration, _transitionNumbersAnimationDuration);

namespace Novaru::Scores::Animation {

static constexpr float SCALE_DOWN_SECONDS = .3f;

bool NumbersTransition::Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
                              ICanHazScore& rowToMove) {
    ScoresAnimation::Setup(scrollableArea, page, delta, rowToMove);
    // MoveScroll multiplies the target by its share, so it starts from zero.
    scrollableArea.SetValue(0);
    rowToMove.SetPlace(delta.oldLeaderboardItem.place);
    ShowScore(0);
    return true;
}

engine::Routine NumbersTransition::Show() {
    co_await MoveScroll(_scrollDuration);
    const float duration = _transitionNumbersAnimationDuration;
    // The three run side by side for the same duration; shrinking waits for all of them.
    co_await engine::AllOf(ScaleUp(duration), ScoreTransitioning(duration), PlaceTransitioning(duration));
    co_await ScaleDown(SCALE_DOWN_SECONDS);
}

engine::Routine NumbersTransition::MoveScroll(float duration) {
    co_await Smoothly(duration,
                      [this](float share) { _scrollableArea->SetValue(_scoresItemToMove->ScrollPosition() * share); });
}

engine::Routine NumbersTransition::ScoreTransitioning(float duration) {
    co_await Smoothly(duration, [this](float share) { ShowScore(share); });
}

engine::Routine NumbersTransition::PlaceTransitioning(float duration) {
    co_await Smoothly(duration, [this](float share) {
        // From place 120 to 80, a share of one half shows 100.
        _scoresItemToMove->SetPlace(Between(_delta.oldLeaderboardItem.place, _delta.newLeaderboardItem.place, share));
    });
}

}  // namespace Novaru::Scores::Animation
