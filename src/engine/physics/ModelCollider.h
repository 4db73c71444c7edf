#pragma once
#include "engine/graphics/models/Model.h"
#include "engine/physics/Collider.h"

namespace engine {

/// The rows that a model's text marks as solid, each a convex piece. Unless it names a model, it takes the one that its
/// object's MeshRenderer shows when it wakes.
class ModelCollider : public Collider {
protected:
    void OnWake() override;
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
    std::size_t PieceCount() const override { return _model ? _model->Solids().size() : 0; }
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    ModelPointer _model;
};

}  // namespace engine
