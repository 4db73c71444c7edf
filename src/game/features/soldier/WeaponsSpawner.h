#pragma once
#include "game/features/soldier/IWeaponBearer.h"

/// Sits on a soldier's weapon holder, and in a battle creates the model of his weapon there. It does nothing before
/// AssignSoldierController.
class WeaponsSpawner : public engine::Component {
public:
    /// None until it has been created, which takes some frames, and for an unknown weapon id.
    WeaponKit* CurrentWeapon() const;
    void AssignSoldierController(IWeaponBearer& soldier);
    /// Creates the weapon that the soldier has now, in place of the present one.
    void GetWeapon() { Replace(false); }

protected:
    void OnStart() override;

private:
    void Replace(bool startsAiming);
    engine::Flow Spawn(bool startsAiming, engine::CancelToken);
    engine::Task<> CreateWeapon(engine::CancelToken);

    engine::Ref<IWeaponBearer> _soldierController;
    engine::Ref<WeaponKit> _currentWeapon;
    engine::CancelSource _spawning;
    bool _hasStarted = false;
};
