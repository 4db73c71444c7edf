#pragma once
#include "engine/Engine.h"

/// Turns an object of the interface counter-clockwise to this angle. An unchanged angle causes no redraw.
inline void TurnOnScreen(engine::SceneObject& object, float degrees) {
    const glm::quat rotation = engine::FromEuler({0, 0, degrees});
    if (object.Rotation() != rotation) object.SetRotation(rotation);
}

/// Turns an object of the interface so that its up axis has this direction.
inline void PointOnScreen(engine::SceneObject& object, const glm::vec2& direction) {
    TurnOnScreen(object, glm::degrees(std::atan2(-direction.x, direction.y)));
}

/// Where a point of the world lies for a viewer, seen from above: x to his right, y ahead of him.
inline glm::vec2 SeenFromAbove(const engine::SceneObject& viewer, const glm::vec3& point) {
    const glm::vec3 local = viewer.ToLocal(point);
    return {local.x, local.z};
}
