#pragma once
#include <glm/vec3.hpp>

namespace engine {

class Collider;

/// A component that is called for trigger contacts of the colliders on its object, or of those that belong to the body
/// on its object. One of the two colliders is a trigger and one has a body. A handler may destroy anything.
class ITriggerListener {
public:
    virtual ~ITriggerListener() = default;
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    /// Comes in every later physics step while the two overlap.
    virtual void OnTriggerStay(Collider& /*other*/) {}
    /// Also comes when either collider is switched off or destroyed, inside that call.
    virtual void OnTriggerExit(Collider& /*other*/) {}
};

/// The first touch of two solid colliders, as one of them sees it.
struct Collision {
    Collider& other;
    glm::vec3 point;
    glm::vec3 normal;            // points away from the other
    glm::vec3 relativeVelocity;  // the other's velocity minus its own, before the touch
};

/// Like `ITriggerListener`, for touches of solid colliders.
class ICollisionListener {
public:
    virtual ~ICollisionListener() = default;
    virtual void OnCollisionEnter(const Collision& collision) = 0;
};

}  // namespace engine
