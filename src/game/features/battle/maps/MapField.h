#pragma once
#include "engine/Engine.h"

namespace engine {
class BoxCollider;
}

/// The rectangle on which a map is played, around its object, which stands at the height of the lowest floor. When it
/// wakes it lays out all that depends on that rectangle: the fence, the waypoints' region and the minimap's corners.
class MapField : public engine::Component {
public:
    /// From the lowest floor up to the highest.
    engine::Bounds Bounds() const;

protected:
    void OnWake() override;

private:
    void PutUpFence();

    glm::vec2 _area{60, 70};  // metres along x and z
    float _height = 0;        // of the highest floor above the lowest
    engine::Ref<engine::SceneObject> _fence, _cornerBottomLeft, _cornerTopRight;
    engine::Ref<engine::BoxCollider> _navMeshCollider;
};
