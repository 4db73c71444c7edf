#pragma once

#include "game/features/battle/units/VehicleController.h"

class SoldierAiming;
class SoldierAnimator;
class SoldierBody;
class SoldierClone;
class SoldierLife;
class SoldierMove;
class SoldierSounds;
class SoldierWeapon;

/// Steers a soldier in the player's place: a bot's brain, or the automatic mode.
class ISoldierDriver {
public:
    virtual float BotXAxisControl() const = 0;
    virtual float BotYAxisControl() const = 0;
    virtual float BotTurretAxisControl() const = 0;

protected:
    ~ISoldierDriver() = default;
};

/// A soldier in a battle. It updates the soldier's parts (units/soldier) in each frame, and implements the interface of
/// `VehicleController` with them.
class SoldierController : public VehicleController {
public:
    // ---- the parts that every soldier has; others are found with Part<T>()
    SoldierAiming& Aiming() const { return *_aiming; }
    SoldierAnimator& Animator() const { return *_animator; }
    SoldierBody& PhysicalBody() const { return *_body; }
    SoldierClone& Clone() const { return *_clone; }
    SoldierLife& Life() const { return *_life; }
    SoldierMove& Move() const { return *_move; }
    SoldierSounds& Sounds() const { return *_sounds; }
    SoldierWeapon& Weapon() const { return *_weapon; }

    /// What steers him in the player's place; none for a soldier with a player's input.
    const engine::Ref<ISoldierDriver>& AutoMode() const { return _autoMode; }
    void SetAutoMode(ISoldierDriver* driver) { _autoMode = driver; }
    /// Neither a bot nor in the automatic mode: the physics moves him by his player's input.
    bool IsSteeredByPlayer() const { return !IsBot() && !_autoMode; }
    /// The weapon's model calls this when he takes it.
    void GetWeaponParams(::WeaponKit& kit, engine::SceneObject* leftHandTarget, engine::SceneObject* rightHandTarget,
                         engine::SceneObject* lookTarget, engine::SceneObject* cannonEnd);
    /// His cell of the bots' influence grid: that of the nearest waypoint, or the least integers if there is none.
    glm::ivec2 GridPosition() const;
    float RotationSpeed() const { return MaxSpeed() * _rotationSpeedQualifier * _xAxisAcceleration; }
    float ZoomRotationSpeed() const;
    void UpdateTopSpeeds();
    /// The top speeds of this frame, in metres and degrees a second.
    float CurMaxSpeed() const { return _curMaxSpeed; }
    float CurMaxRotationSpeed() const { return _curMaxRotationSpeed; }
    void ResetAccelerations() { _xAxisAcceleration = _yAxisAcceleration = 0; }

    bool IsMoving() const { return _isMove; }
    void SetIsMoving(bool isMoving) { _isMove = isMoving; }
    /// His firearm is in a burst.
    bool IsFiringBurst() const { return _isFiringBurst; }
    void BeginBurst() { _isFiringBurst = true; }
    void EndBurst() { _isFiringBurst = false; }
    /// His hands are at his firearm.
    bool FirePermission() const { return _firePermission; }
    void PermitFire() { _firePermission = true; }
    void ForbidFire() { _firePermission = false; }

    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;
    /// The point at which he looks, 50 m out. A copy has both points from the stream.
    glm::vec3 CamSightPoint() const override { return _camSightPoint; }
    void SetCamSightPoint(const glm::vec3& point) { _camSightPoint = point; }
    /// The point that his weapon would hit.
    const glm::vec3& GunSightPoint() const { return _gunSightPoint; }
    void SetGunSightPoint(const glm::vec3& point) { _gunSightPoint = point; }
    glm::vec3 AimPoint() const override;
    glm::vec3 CritAimPoint() const override;
    engine::SceneObject* Body() const override;
    engine::Collider* BodyCollider() const override;
    engine::Collider* CritCollider() const override;
    ::WeaponKit* WeaponKit() const override;
    engine::SceneObject* CannonEnd() const override;
    void ResetGunPosition() override;
    float XAxisControl() const override;
    float YAxisControl() const override;
    float TurretAxisControl() const override;
    bool FirePrimaryBtn() const override;

    /// The remote call: every client puts him at the place, turned so.
    virtual void Respawn(glm::vec3 position, glm::quat rotation, bool restoreLife, bool isFirstTime, int playerId);
    /// The remote call that says that he has run into a bot.
    virtual void CollideInform(int /*playerId*/) {}
    virtual void SetRunFactor(float speed);

protected:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAimingStatusChange(bool isAiming) override;

private:
    engine::Ref<SoldierAiming> _aiming;
    engine::Ref<SoldierAnimator> _animator;
    engine::Ref<SoldierBody> _body;
    engine::Ref<SoldierClone> _clone;
    engine::Ref<SoldierLife> _life;
    engine::Ref<SoldierMove> _move;
    engine::Ref<SoldierSounds> _sounds;
    engine::Ref<SoldierWeapon> _weapon;
    engine::Ref<ISoldierDriver> _autoMode;
    glm::vec3 _camSightPoint{0}, _gunSightPoint{0};
    // Set by the template.
    float _xAxisAcceleration = 0, _yAxisAcceleration = 0, _rotationSpeedInZoom = .7f;
    float _curMaxSpeed = 0, _curMaxRotationSpeed = 0;
    bool _isMove = false, _isFiringBurst = false, _firePermission = true;
};
