#pragma once
#include "engine/Engine.h"

class UserVehicle;

/// The page on which units are bought and installed.
class VehicleShop {
public:
    static inline engine::Ref<VehicleShop> Instance;

    virtual void ShowVehicle(UserVehicle& vehicle) = 0;
    /// Shows the unit at once, without a sound.
    virtual void ForcedShowVehicle(int unitId) = 0;
    /// Puts the double-experience mark on the unit's cell, if it has a cell.
    virtual void MarkDoubleExp(int unitId) = 0;
    /// Clears the shop's table of unit cells.
    virtual void ClearSelectors() = 0;
    /// Whether the shop was closed in an iPhone's first hangar, where the soldier may have lost his weapon.
    virtual bool NeedsWeaponRestore() const = 0;

protected:
    ~VehicleShop() = default;
};
