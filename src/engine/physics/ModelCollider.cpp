/*
 * Turns each solid row of a model into one convex piece, face by face. Without a model PieceCount
 * is 0, which keeps the loops from touching the empty pointer.
 */
#include "engine/physics/ModelCollider.h"

#include "engine/graphics/MeshRenderer.h"

COMPONENT(engine::ModelCollider, _model);

namespace engine {

void ModelCollider::OnWake() {
    // Runs before the count below, which depends on the model found here.
    if (auto* renderer = Owner().Get<MeshRenderer>(); renderer && !_model) _model = renderer->Model();
    if (PieceCount() == 0) LogWarning("{} has a ModelCollider, but no model with a solid row", Owner().FullPath());
}

Bounds ModelCollider::BoundsIn(const glm::mat4& toWorld) const {
    Extent extent;
    for (std::size_t i = 0; i < PieceCount(); ++i)
        for (const shapes::Polygon& face : _model->Solids()[i])
            for (const glm::vec3& corner : face) extent.Include(glm::vec3(toWorld * glm::vec4(corner, 1)));
    // Without any corners the bounds shrink to the collider's centre.
    return extent.IsEmpty() ? Bounds{toWorld[3]} : Bounds::Between(extent.min, extent.max);
}

void ModelCollider::Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const {
    piece.Clear();
    for (const shapes::Polygon& face : _model->Solids()[index]) piece.AddFace(face, toWorld);
}

}  // namespace engine
