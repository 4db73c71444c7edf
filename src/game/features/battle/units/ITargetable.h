#pragma once

#include <glm/vec3.hpp>

struct Hit;
namespace engine {
class Collider;
class SceneObject;
}  // namespace engine
namespace realtime {
class NetworkView;
}

/// What a weapon can target: a unit, a turret or a drone.
class ITargetable {
public:
    /// A unit's player id, or a turret's view id.
    virtual int ID() const = 0;
    virtual realtime::NetworkView* NetworkView() const = 0;
    virtual engine::SceneObject& MyTransform() const = 0;
    /// May be missing.
    virtual engine::Collider* BodyCollider() const = 0;
    virtual glm::vec3 AimPoint() const = 0;
    virtual glm::vec3 CritAimPoint() const = 0;

    virtual int Armor() const = 0;
    virtual int MaxArmor() const = 0;
    virtual bool IsAlive() const = 0;
    virtual bool IsInvulnerable() const = 0;
    /// All damage goes this way, on the client that deals it: the hit is queued for the target's owner. Returns the
    /// damage that the target takes.
    virtual int TakeHit(const Hit& hit) const = 0;
    virtual void PlayVictimHitEffect(const glm::vec3& point, const glm::vec3& normal) const = 0;

protected:
    ~ITargetable() = default;
};
