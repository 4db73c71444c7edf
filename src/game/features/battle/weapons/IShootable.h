#pragma once
#include "engine/Engine.h"
#include "game/features/battle/shells/ShellType.h"

class SelfTankProgressBars;
struct TankData;
namespace engine {
class Animation;
}

/// A unit's weapon controller: a soldier's firearm, or a gun on a turret. Functions that only one of the two needs do
/// nothing in the other.
class IShootable {
public:
    /// A rate of fire counts shots in so many seconds.
    static constexpr float FIRE_RATE_SECONDS = 60;

    virtual ~IShootable() = default;

    // ---- firing
    virtual bool IsReady() const = 0;
    /// The seconds between two shots, not those of a reload.
    virtual float GetReloadingTime() const = 0;
    virtual bool Fire() = 0;
    virtual void FireStart() = 0;
    virtual void FireStop() = 0;
    virtual engine::SceneObject* CannonEnd() const { return nullptr; }

    // ---- the magazine
    virtual void FillReloadingData(const TankData& data) = 0;
    virtual bool ReloadingState() const { return false; }
    virtual float WeaponReloadingProgress() const = 0;
    virtual float ReloadRemainingSeconds(ShellType shellType) const = 0;
    /// A negative time means the unit's own.
    virtual void Reload(float seconds) = 0;
    /// Asks for a reload before the magazine is empty.
    virtual void ForceReload() {}
    virtual void InstantReload() = 0;
    /// The same for all of the unit's weapons.
    virtual void FullInstantReload() = 0;
    virtual void SetProgressBar(SelfTankProgressBars*) {}

    // ---- a turret's share
    virtual void FullRealoadingUpdate() {}
    virtual void TurretRotation() {}
    virtual void ResetLocalRotation() {}
    virtual bool TurretCentering() const { return false; }
    virtual void SetTurretCentering(bool) {}
    virtual float MaxShootAngleCos() const { return 0; }
    virtual void SetFullAutoAiming() {}
    virtual void ResetAimingState() {}
    virtual void SetTurretAudio() {}
    virtual void StopTurretAudio() {}
    virtual void SetAudioVolume(float) {}
    virtual void SetAnimation(engine::Animation*) {}
};
