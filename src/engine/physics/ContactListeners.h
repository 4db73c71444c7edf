#pragma once
#include <glm/vec3.hpp>

namespace engine {

class Collider;

/// A component that hears of trigger contacts, on a collider's object or on that of its body. One of the two colliders
/// is a trigger and one has a body. A handler may destroy anything.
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
    glm::vec3 relativeVelocity;  // the other's velocity less its own, before the touch
};

/// A component that hears of collisions, on a collider's object or on that of its body.
class ICollisionListener {
public:
    virtual ~ICollisionListener() = default;
    virtual void OnCollisionEnter(const Collision& collision) = 0;
};

}  // namespace engine
