/*
 * Gives the collision system one flat piece for each triangle of a mesh, and a box around them
 * all.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/scene/Registration.h"

COMPONENT(engine::MeshCollider, _model);

namespace engine {

void MeshCollider::OnWake() {
    // A mesh that was set before waking is kept.
    if (_model && !_sharedMesh) _sharedMesh = _model->MeshIn({});
}

Bounds MeshCollider::BoundsIn(const glm::mat4& toWorld) const {
    // Without an extent, the bounds shrink to the object's position.
    if (!_sharedMesh || _sharedMesh->extent.IsEmpty()) return {toWorld[3]};
    return Bounds{_sharedMesh->extent.Center(), _sharedMesh->extent.Size()}.Transformed(toWorld);
}

void MeshCollider::Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const {
    // Piece 2 uses indices 6, 7 and 8. Needs a mesh and an index below PieceCount.
    auto corner = [&](std::size_t i) { return _sharedMesh->vertices.at(_sharedMesh->indices[3 * index + i]).position; };
    piece.Clear();
    piece.AddFace(std::array{corner(0), corner(1), corner(2)}, toWorld);
}

}  // namespace engine
