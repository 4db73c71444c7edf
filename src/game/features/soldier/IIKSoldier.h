#pragma once
#include <glm/vec3.hpp>

class WeaponKit;

/// The interface through which an IKController reads its soldier's state, and passes the events of his clips on to him.
/// Must be implemented by a component.
class IIKSoldier {
public:
    /// The point in the world that he looks at.
    virtual glm::vec3 CamSightPoint() const = 0;
    virtual bool IsAiming() const = 0;
    /// None while he is unarmed.
    virtual WeaponKit* HeldWeaponKit() const = 0;
    virtual void StepSound() = 0;
    /// A soldier whose clips neither reload nor drop the weapon needs none of these two.
    virtual void PlayReloadSound(bool /*isStart*/) {}
    virtual void ReleaseWeapon() {}

protected:
    ~IIKSoldier() = default;
};
