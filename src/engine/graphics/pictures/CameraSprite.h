#pragma once
#include "engine/graphics/Camera.h"

namespace engine {

/// Shows a camera's picture in the `Sprite` of its object.
class CameraSprite final : public Component {
protected:
    void OnWake() override;

private:
    Ref<Camera> _camera;
};

}  // namespace engine
