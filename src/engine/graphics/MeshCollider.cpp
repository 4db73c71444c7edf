#include "engine/graphics/MeshCollider.h"

#include "engine/scene/Registration.h"

COMPONENT(engine::MeshCollider);

namespace engine {

Bounds MeshCollider::BoundsIn(const glm::mat4& toWorld) const {
    if (!sharedMesh || sharedMesh->extent.IsEmpty()) return Bounds{center}.Transformed(toWorld);
    return Bounds{center + sharedMesh->extent.Center(), sharedMesh->extent.Size()}.Transformed(toWorld);
}

}  // namespace engine
