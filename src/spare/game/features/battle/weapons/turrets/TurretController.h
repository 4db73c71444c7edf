#pragma once
#include "engine/sound/AudioClip.h"
#include "game/features/battle/units/UnitPart.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/battle/weapons/turrets/Weapon.h"

class ProfileInfo;
class Shell;
namespace engine {
class AudioSource;
}

/// The weapon controller of a unit whose gun sits on a turning turret, with a Weapon for each shell type. A derived
/// class says what a shot is.
class TurretController : public UnitPart, public IShootable {
public:
    static constexpr ShellType DEFAULT_SHELL_TYPE = ShellType::Usual;

    /// Returns the point at the index, and moves the index on, round and round.
    static engine::SceneObject& GetNextShootPoint(const std::vector<engine::Ref<engine::SceneObject>>& points,
                                                  std::size_t& index);

    // ---- firing
    bool IsReady() const override { return WeaponOf(DEFAULT_SHELL_TYPE).IsReady(); }
    float GetReloadingTime() const override { return WeaponOf(DEFAULT_SHELL_TYPE).ReloadingTimeSeconds(); }
    /// A turret has no bursts: both only log an error.
    void FireStart() override;
    void FireStop() override { FireStart(); }
    engine::SceneObject* CannonEnd() const override;
    /// Spends a shell of the main weapon; false if that is not ready.
    virtual bool BaseFire();
    void BaseSecondaryFire(ShellType shellType);
    /// Throws unless a derived class has a second weapon.
    virtual void SecondaryFire(ShellType shellType, int targetId);
    /// Shoots a ray along the camera's view, and tells all clients what it has hit, by the remote call "Shoot".
    virtual void FireWithoutShell();
    /// Plays the flash, and takes a shell from its pool. Without a cannon end the flash is at the shot point.
    Shell* GetShell(const engine::SceneObject& shotPoint, const glm::quat& rotation,
                    const engine::SceneObject* cannonEnd = nullptr, float speed = 0) const;
    /// Towards the unit's target, if it has one.
    virtual glm::quat AdditionShellRotation(const engine::SceneObject& shotPoint) const;
    void SetAnimation(engine::Animation* animation) override;

    // ---- the magazines
    Weapon& WeaponOf(ShellType shellType) { return _weapons.at(shellType); }
    const Weapon& WeaponOf(ShellType shellType) const { return _weapons.at(shellType); }
    int GetCounter() const { return _weapons.empty() ? 0 : WeaponOf(DEFAULT_SHELL_TYPE).Counter(); }
    void FillReloadingData(const TankData& data) override;
    float WeaponReloadingProgress() const override { return WeaponOf(DEFAULT_SHELL_TYPE).ReloadingProgress(); }
    float ReloadRemainingSeconds(ShellType type) const override { return WeaponOf(type).ReloadRemainingSeconds(); }
    void Reload(float) override { WeaponOf(DEFAULT_SHELL_TYPE).Reload(); }
    void InstantReload() override { WeaponOf(DEFAULT_SHELL_TYPE).InstantReload(); }
    void FullInstantReload() override;
    void FullRealoadingUpdate() override;

    // ---- turning
    /// Null if the unit has none.
    engine::SceneObject* Turret() const { return _turret.Get(); }
    void TurretRotation() override;
    void ResetLocalRotation() override;
    bool TurretCentering() const override { return _turretCentering; }
    void SetTurretCentering(bool isCentering) override { _turretCentering = isCentering; }
    float MaxShootAngleCos() const override { return _maxShootAngleCos; }
    void SetMaxAngleCos(float cosine) { _maxShootAngleCos = cosine; }
    virtual float TurretAxisControl() const;
    /// Degrees a second for each unit of the unit's speed.
    virtual float TurretRotationSpeedQualifier() const;
    /// Both need a TurretAutoAim on the unit.
    void SetFullAutoAiming() override;
    void ResetAimingState() override;
    void SetTurretAudio() override;
    void StopTurretAudio() override;
    void SetAudioVolume(float volume) override;

    void OnUnitCreated() override;
    void OnAvailabilityChanged() override { StopTurretAudio(); }
    void OnRespawned(bool isFirstTime) override;
    void OnExploded() override;

protected:
    void OnFrame() override;
    virtual void WeaponsInit();

    std::map<ShellType, Weapon> _weapons;

private:
    void PlayShootAnimation() const;
    void AnnounceRotation(float yaw);
    float TakeRotationInput(float angleToCenter);
    float TurretRotationZoomSpeedQualifier() const;
    void ApplySoundVolume();

    engine::OptionalRef<engine::SceneObject> _turret, _shotPoint;
    engine::OptionalRef<engine::Animation> _shootAnimation;
    engine::AudioClipPointer _turretRotationSound;
    float _turretRotationSpeedQualifier = .03f;

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::AudioSource> _turretAudio;
    float _lastTurretLocalRotationY = 0, _maxShootAngleCos = 0;
    bool _isTurretIdleFrameBefore = true, _turretCentering = false;
};

/// A turret that turns and reloads, but fires nothing.
class WeaponController : public TurretController {
public:
    bool Fire() override { return false; }
};
