#pragma once
#include "engine/graphics/models/Mesh.h"
#include "engine/scene/Collider.h"

namespace engine {

/// The shape of a mesh. Without one it is a point.
class MeshCollider : public Collider {
public:
    MeshPointer sharedMesh;

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
};

}  // namespace engine
