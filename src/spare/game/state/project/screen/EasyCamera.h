#pragma once
#include "engine/graphics/Camera.h"

/// Makes the camera of its object see what another sees.
class EasyCamera : public engine::Component {
public:
    void Set(const engine::Camera& source);
};
