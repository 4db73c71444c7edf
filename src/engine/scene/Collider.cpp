#include "engine/scene/Collider.h"

#include "engine/scene/Registration.h"

COMPONENT(engine::Collider, center, isTrigger);
COMPONENT(engine::BoxCollider, size);
COMPONENT(engine::SphereCollider, radius);
COMPONENT(engine::CapsuleCollider, radius, height);

namespace engine {

Bounds Collider::WorldBounds() const {
    return IsWorking() ? BoundsIn(Owner().ToWorld()) : Bounds{Owner().WorldPosition()};
}

Bounds SphereCollider::BoundsIn(const glm::mat4& toWorld) const {
    float scale = std::max({glm::length(toWorld[0]), glm::length(toWorld[1]), glm::length(toWorld[2])});
    return {toWorld * glm::vec4(center, 1), glm::vec3(2 * radius * scale)};
}

Bounds CapsuleCollider::BoundsIn(const glm::mat4& toWorld) const {
    float width = 2 * radius * std::max(glm::length(toWorld[0]), glm::length(toWorld[2]));
    float shaft = std::max(0.f, height * glm::length(toWorld[1]) - width);
    return {toWorld * glm::vec4(center, 1), glm::abs(Normalized(glm::vec3(toWorld[1]))) * shaft + width};
}

}  // namespace engine
