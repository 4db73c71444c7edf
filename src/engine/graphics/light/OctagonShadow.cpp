#include "engine/graphics/light/OctagonShadow.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/World.h"
#include "engine/graphics/models/Shapes.h"

COMPONENT(engine::OctagonShadow, _radius);

namespace engine {

namespace {
constexpr float LIFT = .02f;  // metres above the ground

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
    const glm::vec3 point = Owner().WorldPosition(), normal(0, 1, 0);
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
