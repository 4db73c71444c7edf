/*
 * Places box, sphere and capsule colliders in the world and ties each to its nearest working body.
 * Changes are only noted with the collider tree, which settles them in its Update; Body asks for
 * that first while a change is pending. The shapes get a matrix that already includes the centre
 * and turn it into a convex piece or into bounds.
 */
#include "engine/physics/Collider.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/simulation/Simulation.h"

COMPONENT(engine::Collider, _center, _isTrigger, _moves);
COMPONENT(engine::BoxCollider, _size);
COMPONENT(engine::SphereCollider, _radius);
COMPONENT(engine::CapsuleCollider, _radius, _height);

namespace engine {

Bounds Collider::WorldBounds() const {
    return IsWorking() ? BoundsIn(ShapeToWorld()) : Bounds{Owner().WorldPosition()};
}

glm::mat4 Collider::ShapeToWorld() const { return glm::translate(Owner().ToWorld(), _center); }

RigidBody* Collider::Body() const {
    if (_hasChanged && _physics) _physics->_simulation->colliders.Update();
    return _body;
}

void Collider::NoteChange() {
    if (IsWorking() && _physics) _physics->_simulation->colliders.NoteChange(*this);
}

void Collider::OnDisabled() {
    JoinBody(nullptr);
    // Without this, FindBody would see the same parents after switching on again and leave the
    // collider without a body.
    _lineage.clear();
    if (_physics) _physics->_simulation->Remove(*this);
}

/// Searches only after the object has got another parent, or a body above it was switched.
void Collider::FindBody() {
    const SceneObject* object = &Owner();
    std::size_t same = 0;
    // The chain is unchanged only if both run out together: a shorter chain leaves lineage over, a
    // longer one leaves an object. An empty lineage always leads to a search, as the owner itself
    // is missing from it.
    for (; object && same < _lineage.size() && _lineage[same] == object; ++same) object = object->Parent();
    if (!object && same == _lineage.size()) return;

    _lineage.clear();
    RigidBody* nearest = nullptr;
    // Goes on to the root even after a body is found, because the lineage must hold the whole
    // chain. Bodies that are switched off are passed over.
    for (object = &Owner(); object; object = object->Parent()) {
        _lineage.push_back(object);
        if (auto* body = object->Get<RigidBody>(); !nearest && body && body->IsWorking()) nearest = body;
    }
    JoinBody(nearest);
}

void Collider::JoinBody(RigidBody* body) {
    // Also keeps a body from listing the same collider twice.
    if (body == _body) return;
    if (_body) std::erase(_body->_colliders, this);
    _body = body;
    if (_body) _body->_colliders.push_back(this);
}

void BoxCollider::Shape(Convex& piece, std::size_t, const glm::mat4& toWorld) const {
    piece.SetBox(glm::scale(toWorld, _size));
}

float SphereCollider::RadiusIn(const glm::mat4& toWorld) const {
    return std::abs(_radius) * std::max({glm::length(toWorld[0]), glm::length(toWorld[1]), glm::length(toWorld[2])});
}

Bounds SphereCollider::BoundsIn(const glm::mat4& toWorld) const {
    return {toWorld[3], glm::vec3(2 * RadiusIn(toWorld))};
}

void SphereCollider::Shape(Convex& piece, std::size_t, const glm::mat4& toWorld) const {
    piece.SetCapsule(toWorld[3], toWorld[3], RadiusIn(toWorld));
}

float CapsuleCollider::RadiusIn(const glm::mat4& toWorld) const {
    // Scale along the upright axis lengthens the capsule without making it thicker.
    return std::abs(_radius) * std::max(glm::length(toWorld[0]), glm::length(toWorld[2]));
}

/// From the centre of the lower cap to that of the upper one.
glm::vec3 CapsuleCollider::ShaftIn(const glm::mat4& toWorld) const {
    // Height 2 and radius .5 leave a shaft of 1. A height below two radii leaves none, and the
    // capsule becomes a sphere.
    return Normalized(glm::vec3(toWorld[1])) * std::max(0.f, _height * glm::length(toWorld[1]) - 2 * RadiusIn(toWorld));
}

Bounds CapsuleCollider::BoundsIn(const glm::mat4& toWorld) const {
    return {toWorld[3], glm::abs(ShaftIn(toWorld)) + 2 * RadiusIn(toWorld)};
}

void CapsuleCollider::Shape(Convex& piece, std::size_t, const glm::mat4& toWorld) const {
    const glm::vec3 middle = toWorld[3], half = ShaftIn(toWorld) * .5f;
    piece.SetCapsule(middle - half, middle + half, RadiusIn(toWorld));
}

}  // namespace engine
