#pragma once
#include "engine/Engine.h"

/// Gathers sprites, labels or models around its own position, in x and y.
class Centerer : public engine::Component {
public:
    /// Moves them all alike, so that the middle of the box around them lies here.
    void AlignObjects();

private:
    glm::vec3 CalcCenter() const;

    std::vector<engine::Ref<engine::SceneObject>> _renderers;
};
