/*
 * Holds a rigid body kinematic from the start and releases it at the first hard enough collision;
 * nothing here fastens it again.
 */
#include "engine/physics/ContactListeners.h"
#include "engine/physics/RigidBody.h"

/// A heavy prop that stays where it is until something hits it hard.
class FallingObject : public engine::Component, public engine::ICollisionListener {
public:
    void OnCollisionEnter(const engine::Collision& collision) override {
        // The body is null until OnStart has run. A relative speed of exactly 5 does not release
        // it.
        if (_body && glm::length(collision.relativeVelocity) > RELATIVE_VELOCITY_THRESHOLD) _body->SetKinematic(false);
    }

protected:
    void OnStart() override {
        _body = Owner().Get<engine::RigidBody>();
        _body->SetKinematic(true);
        _body->mass = DEFAULT_MASS;
    }

private:
    static constexpr float RELATIVE_VELOCITY_THRESHOLD = 5, DEFAULT_MASS = 300;

    engine::Ref<engine::RigidBody> _body;
};

COMPONENT(FallingObject);
