#include "engine/graphics/light/OctagonShadow.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/World.h"
#include "engine/graphics/models/Shapes.h"
#include "engine/physics/Physics.h"

COMPONENT(engine::OctagonShadow, _radius);

namespace engine {

namespace {
constexpr float LIFT = .02f;                       // metres above the ground
constexpr float RAY_START = .3f, RAY_LENGTH = 30;  // metres above the object, and down from there

MeshPointer MakeOctagon() {
    auto mesh = std::make_shared<Mesh>();
    const shapes::Polygon top = shapes::Drum(1, 1, 0, 8)[1];
    mesh->AddFace(top, glm::vec3(1), false);
    return mesh;
}
}  // namespace

void OctagonShadow::OnEnabled() { _world->Add(*this); }

void OctagonShadow::OnDisabled() {
    if (_world) _world->Remove(*this);
}

Piece OctagonShadow::OnTheGround() const {
    static const MeshPointer OCTAGON = MakeOctagon();
    glm::vec3 point = Owner().WorldPosition(), normal(0, 1, 0);
    const std::optional<RaycastHit> hit =
        _physics->Raycast(point + normal * RAY_START, -normal, RAY_LENGTH, DEFAULT_LAYERS, Triggers::Ignore);
    if (hit && hit->collider->IsFixed()) std::tie(point, normal) = std::pair(hit->point, hit->normal);
    const glm::mat4 lying =
        glm::translate(glm::mat4(1), point + normal * LIFT) * glm::mat4_cast(FromToRotation({0, 1, 0}, normal));
    const glm::mat4 toWorld = glm::scale(lying, glm::vec3(_radius));
    return {.mesh = OCTAGON,
            .toWorld = toWorld,
            .extent = OCTAGON->extent.Transformed(toWorld),
            .shading = Shading::Unlit,
            .layer = Owner().Layer()};
}

}  // namespace engine
