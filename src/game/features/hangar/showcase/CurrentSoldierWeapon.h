#pragma once
#include "engine/Engine.h"

/// Makes sure that the soldier on the stand holds his weapon, which an iPhone can lose in the run's first hangar.
class CurrentSoldierWeapon {
public:
    /// Never fails: it logs what goes wrong.
    virtual engine::Task<> InitializeCurrentSoldierWeaponAsync(engine::CancelToken token) = 0;
    virtual engine::Flow RestoreWeaponAfterShopExit(engine::CancelToken token) = 0;

protected:
    ~CurrentSoldierWeapon() = default;
};
