#include "game/features/battle/maps/MapField.h"

#include "engine/physics/Collider.h"

COMPONENT(MapField, _area, _height, _fence, _cornerBottomLeft, _cornerTopRight, _navMeshCollider);

namespace {
constexpr float FENCE_THICKNESS = 2, FENCE_ABOVE = 12, FENCE_BELOW = .5f;
constexpr float THINNEST_REGION = .1f;
}  // namespace

engine::Bounds MapField::Bounds() const {
    return {Owner().WorldPosition() + glm::vec3(0, _height / 2, 0), {_area.x, _height, _area.y}};
}

void MapField::OnWake() {
    PutUpFence();
    _navMeshCollider->SetCenter({0, _height / 2, 0});
    _navMeshCollider->SetSize({_area.x, std::max(_height, THINNEST_REGION), _area.y});
    _cornerBottomLeft->SetPosition({-_area.x / 2, 0, -_area.y / 2});
    _cornerTopRight->SetPosition({_area.x, 0, _area.y});
}

void MapField::PutUpFence() {
    const glm::vec3 outer(_area.x + 2 * FENCE_THICKNESS, FENCE_BELOW + _height + FENCE_ABOVE,
                          _area.y + 2 * FENCE_THICKNESS);
    for (const int axis : {0, 2})
        for (const float side : {-1.f, 1.f}) {
            glm::vec3 size = outer, center(0, outer.y / 2 - FENCE_BELOW, 0);
            size[axis] = FENCE_THICKNESS;
            center[axis] = side * (outer[axis] - FENCE_THICKNESS) / 2;
            auto& wall = _fence->Add<engine::BoxCollider>();
            wall.SetSize(size);
            wall.SetCenter(center);
        }
}
