#pragma once
#include "engine/Engine.h"

class HangarSoldier;
class SoldierModelRecovery;

/// Waits for the weapon of the soldier on the stand, and restores it in the first hangar on an iPhone, where it can go
/// missing. The three safeguards log their failures.
class CurrentSoldierWeapon : public engine::Service {
public:
    /// Whether the safeguards apply: in the run's first hangar on an iPhone.
    static bool IsGuarded();

    /// The safeguard of the hangar's start.
    engine::Task<> InitializeCurrentSoldierWeaponAsync(engine::CancelToken token);
    /// The safeguard of the unit shop's opening.
    engine::Flow EnsureCurrentWeaponLoadedAsync(engine::CancelToken token);
    /// The safeguard of the way from the unit shop to the main menu.
    engine::Flow RestoreWeaponAfterShopExit(engine::CancelToken token);

    /// Both wait until the soldier holds his weapon: the first for 5 s at most, the second for 2 s.
    engine::Task<> WaitForWeaponFullyLoaded(engine::Ref<HangarSoldier> soldier, engine::CancelToken token);
    engine::Task<> WaitForWeaponReadyAsync(engine::Ref<HangarSoldier> soldier, engine::CancelToken token);
    /// Gives a weapon to the soldier on the stand, as soon as the hangar, his model and the weapons are there.
    static engine::Task<> InitHangarAndGiveWeaponAsync(int weaponId);

private:
    engine::Task<> ShowAndArmCurrentUnit(engine::CancelToken token);
    engine::Task<> ArmCurrentUnit(int weaponId, engine::CancelToken token);

    engine::Inject<SoldierModelRecovery> _modelRecovery;
};
