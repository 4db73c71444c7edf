/*
 * Mirrors one list of controls across the anchor's vertical line, and gives another a half turn.
 * Doing either twice restores the start.
 */
#include "game/features/settings/layout/SwapControls.h"

COMPONENT(SwapControls, _objectsToSwap, _objectsToRotate, _anchorMiddleCenter, Swap, Rotate);

void SwapControls::Swap() const {
    const float middle = _anchorMiddleCenter->WorldPosition().x;
    for (const auto& object : _objectsToSwap) {
        if (!object) continue;
        const glm::vec3 place = object->WorldPosition();
        // With the middle at 500, a control at 120 goes to 880.
        object->SetWorldPosition({2 * middle - place.x, place.y, place.z});
    }
}

void SwapControls::Rotate() const {
    for (const auto& object : _objectsToRotate)
        if (object) object->SetRotation(object->Rotation() * engine::FromEuler({0, 180, 0}));
}
