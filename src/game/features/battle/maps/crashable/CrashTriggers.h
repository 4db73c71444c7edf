#pragma once
#include "engine/Engine.h"
#include "engine/physics/ContactListeners.h"

class CrashableObjectBase;

/// Breaks the scenery that it lists.
class CrashTriggerBase : public engine::Component {
public:
    /// Breaks every listed object that is still intact. The collider is that of the cause, or null.
    void CallCrash(const engine::Collider* collider = nullptr);

private:
    std::vector<engine::Ref<CrashableObjectBase>> _crashableObjects;
};

/// Breaks the listed objects when a body enters or hits its collider.
class CrashTriggerCollision : public CrashTriggerBase,
                              public engine::ITriggerListener,
                              public engine::ICollisionListener {
public:
    void OnTriggerEnter(engine::Collider& other) override { CallCrash(&other); }
    void OnCollisionEnter(const engine::Collision& collision) override { CallCrash(&collision.other); }
};
