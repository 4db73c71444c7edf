#pragma once
#include "engine/Engine.h"

class HangarVehicle;
class WeaponKit;

/// The hangar's display of weapons, as weapons and the painter of a model use it.
class IWeaponDisplay {
public:
    /// None outside the hangar.
    static inline engine::Ref<IWeaponDisplay> Current;

    /// The turntable on which a weapon is shown by itself.
    virtual engine::SceneObject& WeaponStand() const = 0;
    /// The weapon that is shown, on the stand or in a soldier's hands; may be none.
    virtual WeaponKit* CurrentWeapon() const = 0;
    /// Whether the player is already on the way into a battle.
    virtual bool IsBattleEntering() const = 0;
    /// Puts the weapon into the hands of that model, as soon as the weapons are loaded.
    virtual void SetActiveWeaponById(int id, HangarVehicle& vehicle) = 0;
    /// Shows the weapon in place of the current one: on the stand in the weapon shop, else in the soldier's hands.
    virtual void SetActiveWeaponById(int id) = 0;

protected:
    ~IWeaponDisplay() = default;
};
