#include "engine/Engine.h"
#include "engine/physics/LayerMask.h"

/// The settings of a flat shadow below an object, as a template states them.
class ShadowPlane : public engine::Component {
public:
    static constexpr float MAX_ANGLE = 5;

    float correctHeight = 0.05f;
    engine::LayerMask ShadowLayer;
    glm::vec3 start{0}, end{0};
};

COMPONENT(ShadowPlane, correctHeight, ShadowLayer, start, end);
