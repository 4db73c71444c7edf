#pragma once
#include "engine/Engine.h"

class WeaponKit;

/// The interface of a battle soldier to his weapon and its spawner. Must be implemented by a component.
class IWeaponBearer {
public:
    /// The id of his installed decal, as his client announced it.
    virtual int WeaponId() const = 0;
    /// The point in his right hand under which the weapon hangs while he is not aiming.
    virtual engine::SceneObject* WeaponHolderInHand() const = 0;
    /// Hands him his weapon, with the targets for his hands and head, and its muzzle.
    virtual void GetWeaponParams(WeaponKit& kit, engine::SceneObject* left, engine::SceneObject* right,
                                 engine::SceneObject* look, engine::SceneObject* cannonEnd) = 0;
    virtual void SetIsAiming(bool isAiming) = 0;

    engine::SceneObject& BearerObject() const { return dynamic_cast<const engine::Component&>(*this).Owner(); }

protected:
    ~IWeaponBearer() = default;
};
