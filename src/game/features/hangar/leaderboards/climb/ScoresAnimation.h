#pragma once
#include "engine/interface/Ui.h"
#include "game/features/hangar/leaderboards/climb/LeaderboardDelta.h"

class ICanHazScore;
class ScoresPage;

namespace Novaru::Scores::Animation {

/// The base of the two replays of a climb.
class ScoresAnimation : public engine::Component {
public:
    /// Draws a whole tree over what has a lower order.
    static void SetSortingOrder(const engine::SceneObject& tree, int order);

    /// Puts the page into the state before the climb. False if it cannot be replayed.
    virtual bool Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
                       ICanHazScore& rowToMove);
    virtual engine::Routine Show() = 0;

protected:
    using Step = std::function<void(float share)>;

    /// Calls the step in each frame of the duration with a share that starts and stops smoothly, and at the end with 1.
    engine::Routine Smoothly(float duration, Step step);
    /// Interpolates between two whole numbers.
    static int Between(int from, int to, float share);
    /// Moves and scales a row, fast at first.
    engine::Routine coTweenTransformTo(engine::Ref<engine::SceneObject> row, float time, glm::vec3 position,
                                       glm::vec3 scale);
    /// Lets the own row grow, and keeps it in the middle of the list.
    engine::Routine ScaleUp(float duration);
    engine::Routine ScaleDown(float duration);
    void ShowScore(float share) const;

    float _scaleMultiplier = 1.2f;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<ScoresPage> _scoresPage;
    engine::Ref<ICanHazScore> _scoresItemToMove;
    LeaderboardDelta _delta;
};

}  // namespace Novaru::Scores::Animation
