#include "game/features/hangar/leaderboards/pages/ScoresItemCollision.h"

#include "engine/interface/Element.h"

COMPONENT(ScoresItemCollision);

bool ScoresItemCollision::TryTouch(ScoresItemCollision& other) {
    if (ui::RectOf(Owner()).max.y < ui::RectOf(other.Owner()).min.y) return false;
    OnTriggerEnterEvent.Raise(other);
    return true;
}
