#pragma once
#include "game/features/battle/shells/ShellType.h"

class VehicleController;
struct TankData;

/// The magazine and the reload of one shell type on a turret.
class Weapon {
public:
    /// Shots a minute. Throws std::out_of_range for a type that no turret fires.
    static float GetROF(const VehicleController& unit, ShellType shellType);

    Weapon(const VehicleController& owner, ShellType shellType) : _owner(&owner), _shellType(shellType) {}

    bool IsReady() const;
    /// The seconds between two shots.
    float ReloadingTimeSeconds() const;
    float ReloadRemainingSeconds() const { return ReloadingTimeSeconds() * (1 - _reloadingProgress); }
    float ReloadingProgress() const { return _reloadingProgress; }
    /// How full the magazine is, from 0 to 1.
    float Progress() const;
    int Counter() const { return _shotCounter; }

    /// Only the first usable data counts.
    void FillReloadingData(const TankData& data);
    /// A bot's weapon reloads by itself when it is empty.
    void RegisterShot();
    void Reload();
    /// Reloads unless it does so already, or is full.
    void ForceReload();
    void InstantReload();
    /// Advances a running reload.
    void UpdateWeapon();

private:
    const VehicleController* _owner;
    ShellType _shellType;
    int _shotCounter = 0, _correctOwnerMagazine = 0;
    float _correctOwnerReload = 0, _reloadingProgress = 1;
    double _reloadingStartTime = 0, _lastShotTime = 0;
    bool _reloading = false;
};
