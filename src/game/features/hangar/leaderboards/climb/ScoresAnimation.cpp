/*
 * Holds what both replays share: the references to list, page and row, the change to be shown, and
 * the timed routines that drive it. Setup must run first, because the other steps read the members
 * it stores. Smoothly advances on game time and coTweenTransformTo on unscaled time, so a routine
 * that uses both has to wait for each.
 */
#include "game/features/hangar/leaderboards/climb/ScoresAnimation.h"

#include <numbers>

#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

COMPONENT(Novaru::Scores::Animation::ScoresAnimation, _scaleMultiplier);

namespace Novaru::Scores::Animation {

static constexpr int ROW_SORTING_ORDER = 10;

void ScoresAnimation::SetSortingOrder(const engine::SceneObject& tree, int order) {
    // Includes inactive elements, so that parts switched on later are drawn at the same order.
    for (ui::Element* element : tree.GetAllBelow<ui::Element>(engine::Inactive::Too)) element->SetSortingOrder(order);
}

bool ScoresAnimation::Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
                            ICanHazScore& rowToMove) {
    _scrollableArea = &scrollableArea;
    _scoresPage = &page;
    _delta = delta;
    _scoresItemToMove = &rowToMove;
    // A row may lack the delta's parent or label; each is then skipped.
    if (rowToMove.DeltaParent()) rowToMove.DeltaParent()->SetActive(true);
    if (rowToMove.LblDelta()) rowToMove.LblDelta()->SetText(fmt::format("+{0}", delta.PlaceDelta()));
    SetSortingOrder(rowToMove.Owner(), ROW_SORTING_ORDER);
    return true;
}

// The share follows a smoothstep: a quarter of the way through the duration it is about 0.16,
// halfway 0.5. A duration of zero goes straight to the last step.
engine::Routine ScoresAnimation::Smoothly(float duration, Step step) {
    for (double elapsed = 0; elapsed < duration; elapsed += engine::Time().delta) {
        step(glm::smoothstep(0.f, duration, float(elapsed)));
        co_await engine::NextFrame();
    }
    // The loop ends without reaching the full duration exactly, so the end state is set here.
    step(1);
}

// Computed in double, because float can't hold every large score exactly. Fractions are cut off:
// halfway from 100 to 103 gives 101, and a share of 1 gives exactly the target.
int ScoresAnimation::Between(int from, int to, float share) { return int(std::lerp(double(from), double(to), share)); }

void ScoresAnimation::ShowScore(float share) const {
    _scoresItemToMove->SetScore(Between(_delta.oldLeaderboardItem.score, _delta.newLeaderboardItem.score, share));
}

engine::Routine ScoresAnimation::coTweenTransformTo(engine::Ref<engine::SceneObject> row, float time,
                                                    glm::vec3 position, glm::vec3 scale) {
    const glm::vec3 startPosition = row->Position(), startScale = row->Scale();
    for (double elapsed = 0; elapsed < time; elapsed += engine::Time().unscaledDelta) {
        // The first quarter of a sine wave: half the time covers about 71 percent of the way.
        const auto share = float(std::sin(elapsed / time * std::numbers::pi / 2));
        row->SetPosition(glm::mix(startPosition, position, share));
        row->SetScale(glm::mix(startScale, scale, share));
        co_await engine::NextFrame();
    }
    row->SetPosition(position);
    row->SetScale(scale);
}

engine::Routine ScoresAnimation::ScaleUp(float duration) {
    const float start = _scrollableArea->ContentLength();
    // The list gets longer by what the row gains in height: 20 for a height of 100 and a
    // multiplier of 1.2.
    const float stop = start + _scoresPage->ItemHeight() * (_scaleMultiplier - 1);
    engine::SceneObject& row = _scoresItemToMove->Owner();
    // Started before the scrolling below, so that both run together.
    engine::Routine growth = coTweenTransformTo(&row, duration, row.Position(),
                                                row.Scale() * glm::vec3(_scaleMultiplier, _scaleMultiplier, 1));
    co_await Smoothly(duration, [this, start, stop](float share) {
        _scrollableArea->SetContentLength(std::trunc(std::lerp(start, stop, share)));
        // Set again in each frame, because the content length has just changed under the scroll
        // position.
        _scrollableArea->SetValue(_scoresItemToMove->ScrollPosition());
    });
    // The growth may finish later than the scrolling; returning early would let the next step
    // start from a half-grown row.
    co_await growth;
}

// Divides by what ScaleUp multiplied, so it restores the size only after a completed ScaleUp.
engine::Routine ScoresAnimation::ScaleDown(float duration) {
    engine::SceneObject& row = _scoresItemToMove->Owner();
    co_await coTweenTransformTo(&row, duration, row.Position(),
                                row.Scale() / glm::vec3(_scaleMultiplier, _scaleMultiplier, 1));
}

}  // namespace Novaru::Scores::Animation
