#pragma once
#include "support/Stage.h"

/// An object whose middle is at this point of the world: EXPECT_THAT(*page.Below("buy"), LiesAt(100, -20)).
MATCHER_P2(LiesAt, x, y, "") {
    glm::vec2 point = arg.WorldPosition();
    *result_listener << arg.Name() << " lies at " << point.x << ", " << point.y;
    return glm::distance(point, glm::vec2(x, y)) < .01f;
}

/// The names of those children that are switched on: "a c".
inline std::string ShownBelow(const engine::SceneObject& parent) {
    std::string names;
    for (const engine::SceneObject* child : parent.Children())
        if (child->IsActive()) names.append(names.empty() ? "" : " ").append(child->Name());
    return names;
}
