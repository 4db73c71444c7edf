#pragma once
#include "engine/Engine.h"

class UserVehicle;

/// The page on which units are bought and installed.
class VehicleShop {
public:
    static inline engine::Ref<VehicleShop> Instance;

    virtual void ShowVehicle(UserVehicle& vehicle) = 0;
    /// At once, and without a sound.
    virtual void ForcedShowVehicle(int unitId) = 0;
    /// Nothing happens for a unit that has no cell.
    virtual void MarkDoubleExp(int unitId) = 0;
    /// Forgets its table of cells.
    virtual void ClearSelectors() = 0;
    /// It was closed on an iPhone's first hangar, and the soldier may have lost his weapon.
    virtual bool NeedsWeaponRestore() const = 0;

protected:
    ~VehicleShop() = default;
};
