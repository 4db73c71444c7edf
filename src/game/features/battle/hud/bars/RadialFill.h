#pragma once
#include "engine/Engine.h"

/// A ring that fills clockwise from the top, with turned copies of one segment.
class RadialFill : public engine::Component {
public:
    /// From 0 to 1.
    void SetFillAmount(float amount);

private:
    engine::Ref<engine::SceneObject> _segment;  // switched off; it turns around the ring's middle
    std::vector<engine::Ref<engine::SceneObject>> _segments;
};
