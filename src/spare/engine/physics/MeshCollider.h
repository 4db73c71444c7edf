#pragma once
#include "engine/graphics/models/Model.h"
#include "engine/physics/Collider.h"

namespace engine {

/// The triangles of a mesh, which are hit from their front only. Without a mesh it has no shape.
class MeshCollider : public Collider {
public:
    void SetSharedMesh(const MeshPointer& mesh) { Change(_sharedMesh, mesh); }
    bool IsSurface() const override { return true; }

protected:
    void OnWake() override;
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
    std::size_t PieceCount() const override { return _sharedMesh ? _sharedMesh->indices.size() / 3 : 0; }
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    ModelPointer _model;  // gives it its first mesh
    MeshPointer _sharedMesh;
};

}  // namespace engine
