#pragma once
#include "engine/Engine.h"

/// Centres a group of sprites, labels or models on its own position, in x and y.
class Centerer : public engine::Component {
public:
    /// Shifts all the objects by one offset, so that their bounding box is centred on this object.
    void AlignObjects();

private:
    glm::vec3 CalcCenter() const;

    std::vector<engine::Ref<engine::SceneObject>> _renderers;
};
