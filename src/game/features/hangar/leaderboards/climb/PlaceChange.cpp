/*
 * Replays a climb on a page that already shows the new order. Setup records where each slot lies,
 * moves the own row down to its old slot and closes the gap; Show lets the row grow, rise and
 * shrink. During the rise each touched row steps down into the slot below, which undoes Setup's
 * shift one row at a time. _reachedSlot ties the two together: it starts at the old slot and
 * counts down to _scoresItemToMovePosition.
 */
#include "game/features/hangar/leaderboards/climb/PlaceChange.h"

#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/leaderboards/pages/ScoresItemCollision.h"
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

COMPONENT(Novaru::Scores::Animation::PlaceChange, _placeChangeAnimationDuration, _scaleUpDuration, _scaleDownDuration);

namespace Novaru::Scores::Animation {

static constexpr float STEP_DOWN_SECONDS = .3f;

bool PlaceChange::Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
                        ICanHazScore& rowToMove) {
    ScoresAnimation::Setup(scrollableArea, page, delta, rowToMove);
    // The rise depends on collision areas, so a page whose rows have none can't be replayed this
    // way.
    if (!page.ScoresItemPrefab().CollisionHandler()) {
        engine::LogError("PlaceChange.Setup(), scoresPage.ScoresItemPrefab.collisionHandler == null");
        return false;
    }

    _pageItemsList.clear();
    _initTransforms.clear();
    for (const auto& [id, row] : page.PageItems()) {
        if (row.Get() == &rowToMove) _scoresItemToMovePosition = _pageItemsList.size();
        _pageItemsList.push_back(row);
        // Taken before any row is moved: these stay the fixed slots, whichever row lies in them.
        _initTransforms.push_back({row->Owner().Position(), row->Owner().Scale(), row->ScrollPosition()});
    }
    // A climb may start below the listed rows, so the start is capped at the last slot: from slot
    // 2 of 10 rows, 3 places lead to slot 5, but 40 places lead to slot 9.
    _reachedSlot = std::min(_scoresItemToMovePosition + std::size_t(delta.PlaceDelta()), _pageItemsList.size() - 1);
    if (_reachedSlot > _scoresItemToMovePosition) MoveScoreItem(_scoresItemToMovePosition, _reachedSlot);

    // Overrides the place that MoveScoreItem gave the own row.
    rowToMove.SetPlace(delta.oldLeaderboardItem.place);
    ShowScore(0);
    scrollableArea.SetValue(rowToMove.ScrollPosition());
    return true;
}

/// Moves a row down the list; those in between go up a slot and a place.
void PlaceChange::MoveScoreItem(std::size_t from, std::size_t to) {
    const auto rows = std::span(_pageItemsList).subspan(from, to - from + 1);
    // With the own row M in slot 2 and a start in slot 5, M C D E becomes C D E M. C, D and E then
    // go from places 4, 5, 6 to 3, 4, 5.
    std::ranges::rotate(rows, rows.begin() + 1);
    // Setup and ScaleUp scroll to this value, so it has to match the row's starting slot.
    rows.back()->SetScrollPosition(_initTransforms[to].scrollPosition);
    for (std::size_t slot = from; const auto& row : rows) {
        row->SetPlace(row->Place() - 1);
        row->Owner().SetPosition(_initTransforms[slot++].pos);
    }
}

engine::Routine PlaceChange::Show() {
    co_await ScaleUp(_scaleUpDuration);
    ScoresItemCollision& area = *_scoresItemToMove->CollisionHandler();
    // Takes the row's growth back out of its collision area, so that the enlarged row doesn't
    // touch its neighbours too early.
    area.Owner().SetScale(area.Owner().Scale() / _scaleMultiplier);
    area.OnTriggerEnterEvent.Add(engine::On<&PlaceChange::OnTouch>(this));
    co_await ChangePlace(_placeChangeAnimationDuration);
    co_await ScaleDown(_scaleDownDuration);
    // Sets the final place whatever the touches have counted, for example when the climb began
    // below the list.
    _scoresItemToMove->SetPlace(_delta.newLeaderboardItem.place);
}

engine::Routine PlaceChange::ChangePlace(float duration) {
    const InitTransform start{_scoresItemToMove->Owner().Position(), {}, _scrollableArea->Value()};
    const InitTransform goal = _initTransforms[_scoresItemToMovePosition];
    co_await Smoothly(duration, [this, start, goal](float share) {
        _scoresItemToMove->Owner().SetPosition(glm::mix(start.pos, goal.pos, share));
        _scrollableArea->SetValue(std::lerp(start.scrollPosition, goal.scrollPosition, share));
        ShowScore(share);
        TouchRowsAbove();
    });
}

/// One frame may pass several rows; they are touched from the bottom up.
void PlaceChange::TouchRowsAbove() {
    ScoresItemCollision& own = *_scoresItemToMove->CollisionHandler();
    // Goes up one neighbour at a time and stops at the first that isn't touched yet, or at the
    // final slot. _reachedSlot drops only after the touch, since OnTouch reads it as the slot
    // below the touched row.
    while (_reachedSlot > _scoresItemToMovePosition &&
           own.TryTouch(*_pageItemsList[_reachedSlot - 1]->CollisionHandler()))
        --_reachedSlot;
}

void PlaceChange::OnTouch(ScoresItemCollision& other) {
    ScoresItem& touched = *other.Owner().GetAbove<ScoresItem>();
    const InitTransform& below = _initTransforms[_reachedSlot];
    // Not awaited, so the touched row steps down while the own row keeps rising.
    coTweenTransformTo(&touched.Owner(), STEP_DOWN_SECONDS, below.pos, below.scale);
    // The two swap places: with the own row at 6 and the touched one at 5, they become 5 and 6.
    _scoresItemToMove->SetPlace(touched.Place());
    touched.SetPlace(touched.Place() + 1);
}

}  // namespace Novaru::Scores::Animation
