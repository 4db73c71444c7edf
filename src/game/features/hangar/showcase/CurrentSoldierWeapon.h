#pragma once
#include "engine/Engine.h"

/// Restores the weapon of the soldier on the stand, which can go missing in the first hangar on an iPhone.
class CurrentSoldierWeapon {
public:
    /// Gives the soldier his weapon. Failures are logged, never thrown.
    virtual engine::Task<> InitializeCurrentSoldierWeaponAsync(engine::CancelToken token) = 0;
    virtual engine::Flow RestoreWeaponAfterShopExit(engine::CancelToken token) = 0;

protected:
    ~CurrentSoldierWeapon() = default;
};
