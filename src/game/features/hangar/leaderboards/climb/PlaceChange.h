#pragma once
#include "game/features/hangar/leaderboards/climb/ScoresAnimation.h"

class ScoresItem;
class ScoresItemCollision;

namespace Novaru::Scores::Animation {

/// Replays a climb within the list: the own row rises, and each row that it touches steps down a slot.
class PlaceChange : public ScoresAnimation {
public:
    bool Setup(ui::ScrollArea& scrollableArea, ScoresPage& page, const LeaderboardDelta& delta,
               ICanHazScore& rowToMove) override;
    engine::Routine Show() override;

private:
    /// Where a slot of the list lies.
    struct InitTransform {
        glm::vec3 pos, scale;
        float scrollPosition;
    };

    void MoveScoreItem(std::size_t from, std::size_t to);
    engine::Routine ChangePlace(float duration);
    void TouchRowsAbove();
    void OnTouch(ScoresItemCollision& other);

    float _placeChangeAnimationDuration = 3, _scaleUpDuration = 1, _scaleDownDuration = .3f;

    std::vector<InitTransform> _initTransforms;
    std::vector<engine::Ref<ScoresItem>> _pageItemsList;  // in the order before the climb
    std::size_t _scoresItemToMovePosition = 0;            // the slot in which the own row ends
    std::size_t _reachedSlot = 0;                         // the highest slot that the own row has reached
};

}  // namespace Novaru::Scores::Animation
