#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

/// The shape by which an object is hit, in its own space.
class Collider : public Component {
public:
    /// In the world; without a size while it is disabled or its object switched off.
    Bounds WorldBounds() const;

    glm::vec3 center{0};
    bool isTrigger = false;

protected:
    virtual Bounds BoundsIn(const glm::mat4& toWorld) const = 0;
};

/// Its edges lie along its object's axes.
class BoxCollider : public Collider {
public:
    glm::vec3 size{1};

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override { return Bounds{center, size}.Transformed(toWorld); }
};

/// It stays round: the greatest scale counts.
class SphereCollider : public Collider {
public:
    float radius = .5f;

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
};

/// Upright; its height includes its two caps.
class CapsuleCollider : public Collider {
public:
    float radius = .5f, height = 2;

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
};

}  // namespace engine
