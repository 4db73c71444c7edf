#pragma once

#include "game/common/scene/LiteralKeys.h"
#include "game/features/battle/units/ITargetable.h"
#include "game/features/battle/units/UnitPart.h"
#include "game/features/effects/IUnitBody.h"
#include "game/features/wire/TankData.h"
#include "realtime/objects/InstantiateCallback.h"

class MoveStatistic;
class ProfileInfo;
class UnitMembership;
class VehicleInfo;
class WeaponKit;
struct PlayerStat;
namespace engine {
class BoxCollider;
class Collider;
class RigidBody;
}  // namespace engine
namespace realtime {
class Client;
struct Value;
}  // namespace realtime

struct BattleVehicleStatus {
    bool isBotAiActive = false;
};

/// A unit of a battle, a player's or a bot's. Every client has a copy of it, and exactly one owns it. It holds the
/// state that all of its jobs share; each job is a UnitPart beside it. Joining and leaving lie in
/// VehicleControllerLife.cpp.
class VehicleController : public engine::Component,
                          public realtime::InstantiateCallback,
                          public IUnitBody,
                          public ITargetable {
public:
    using StatisticKey = Novaru::LiteralKeys::StatisticKey;

    static constexpr float DEFAULT_SOUND_DISTANCE = 65;
    static constexpr float MOVEMENT_SPEED_THRESHOLD = .01f;
    static constexpr float MAX_SHOOT_ANGLE = 30, CORRECTION_TIME = .5f;
    static constexpr float DEFAULT_ROCKET_FIRE_RATE = 6;

    VehicleController();

    // ---- its parts
    template <class T> T* FindPart() const { return Owner().Get<T>(); }
    /// Throws if the template has no such part.
    template <class T> T& Part() const { return *engine::Ref<T>(FindPart<T>()); }

    // ---- its identity
    int PlayerId() const { return _data.playerId; }
    int TeamId() const { return _data.teamId; }
    const std::string& PlayerName() const { return _data.playerName; }
    realtime::NetworkView* NetworkView() const final { return _networkView.Get(); }
    /// This client owns it: the local player's unit, and on the master every bot.
    bool IsMine() const;
    bool IsBot() const { return _isBot; }
    /// It is the local player's unit.
    virtual bool IsMain() const;
    bool IsMainsFriend() const;
    /// Its number in the catalogue.
    int VehicleId() const { return _id; }
    /// Its entry in the catalogue; null if there is none.
    const VehicleInfo* Info() const { return _vehicleInfo.get(); }
    int VehicleGroup() const;
    /// Mines, turret towers and explosive drones do not harm it.
    bool IsImmuneToDamage() const;
    /// Its row of the score table.
    PlayerStat& Statistics() const { return *_statistics; }
    bool DoubleExperience() const { return _hasDoubleExperience; }
    /// The metres that the local player's unit has covered in this battle.
    float Odometer() const { return _odometer; }
    void AddToOdometer(float metres) { _odometer += metres; }
    BattleVehicleStatus& Status() { return _status; }

    /// All that its owner has told of it, with the parameters below as they are now.
    const TankData& Data() const { return _data; }
    /// Takes a name that its player has changed, and whether he hides his flag, here and in the score table.
    void SetPlayerSettings(const std::string& playerName, bool hideMyFlag);

    // ---- its parameters
    int Armor() const final { return _data.armor; }
    void SetArmor(int armor) { _data.armor = engine::Clamp(armor, 0, _data.maxArmor); }
    int MaxArmor() const final { return _data.maxArmor; }
    void SetMaxArmor(int maxArmor);
    bool IsAlive() const final { return Armor() > 0; }
    bool IsDead() const { return !IsAlive(); }
    float Speed() const { return _data.speed; }
    void SetSpeed(float speed);
    /// The parameter `speed` is this many times the metres a second. Throws in a game without soldiers.
    static float SpeedRatio();
    int Attack() const { return _data.attack; }
    void SetAttack(int attack) { _data.attack = attack; }
    int RocketAttack() const { return _data.rocketAttack; }
    void SetRocketAttack(int attack) { _data.rocketAttack = attack; }
    float ROF() const { return _data.rof; }
    void SetROF(float rate) { _data.rof = std::max(rate, 0.f); }
    float IRCMROF() const { return _data.ircmRof; }
    void SetIRCMROF(float rate) { _data.ircmRof = std::max(rate, 0.f); }
    int Regeneration() const { return _data.regeneration; }
    void SetRegeneration(int regeneration) { _data.regeneration = regeneration; }
    int Shield() const { return _data.shield; }
    void SetShield(int shield) { _data.shield = shield; }
    float TakenDamageRatio() const { return _data.takenDamageRatio; }
    void SetTakenDamageRatio(float ratio) { _data.takenDamageRatio = ratio; }
    float ReloadTime() const { return _data.reloadTime; }

    /// The damage that a firearm or a blade deals it; see UnitHealth.
    int CalcDamage(int attack, bool critHit) const;
    /// Seconds by the realtime service's clock, on which its effects run.
    double NetworkTime() const;

    // ---- as a weapon's target
    int ID() const final { return PlayerId(); }
    engine::SceneObject& MyTransform() const final { return Owner(); }
    bool IsInvulnerable() const final { return _isInvulnerable; }
    void SetIsInvulnerable(bool isInvulnerable) { _isInvulnerable = isInvulnerable; }
    int TakeHit(const Hit& hit) const final;
    void PlayVictimHitEffect(const glm::vec3& point, const glm::vec3& normal) const final;

    // ---- its presence in the fight
    virtual bool IsAvailable() const { return _isAvailable; }
    /// Also shows or hides it. The owner publishes the change.
    virtual void SetIsAvailable(bool isAvailable);
    void SetIsAvailableWithoutVisible(bool isAvailable);
    /// A copy takes the first availability that its owner has published.
    void SyncExistance(bool exists);
    bool IsVisible() const { return _isVisible; }
    /// Shows or hides everything below it, its weapon too.
    void SetIsVisible(bool isVisible);
    bool IsSeenByCamera() const;
    /// The owner of a unit that has marked no activity for too long is thrown out of the battle.
    void MarkActivity() { _inactivityTime = 0; }
    void AddInactivity(float seconds) { _inactivityTime += seconds; }
    float InactivityTime() const { return _inactivityTime; }
    /// On the owner: lets all clients respawn it at a spawn point of its team.
    virtual void MakeRespawn(bool isForced, bool restoreLife, bool isFirstTime);
    /// It was killed, or has left the battle.
    virtual void Explode() { Tell(&UnitPart::OnExploded); }

    // ---- its side; the masks are known from the frame after its creation
    int OwnLayer() const;
    int HitMask() const;
    int EnemyLayerMask() const;
    int OthersLayerMask() const;

    // ---- its present actions, as set by its parts. Reloading, throwing and punching begin by lowering the weapon.
    bool IsAiming() const { return _isAiming; }
    void SetIsAiming(bool isAiming);
    bool IsReloading() const { return _isReloading; }
    void BeginReload();
    void EndReload() { _isReloading = false; }
    bool IsThrowing() const { return _isThrowing; }
    void BeginThrow();
    void EndThrow() { _isThrowing = false; }
    bool IsPunching() const { return _isPunching; }
    void BeginPunch();
    void EndPunch() { _isPunching = false; }
    bool IsSprinting() const { return _isSprinting; }
    void SetIsSprinting(bool isSprinting) { _isSprinting = isSprinting; }
    bool IsSprintAiming() const { return _isSprinting && !_isReloading && !_isThrowing && !_isPunching && IsAlive(); }
    /// A dead unit cannot move until it has respawned.
    bool IsCanMove() const { return _isCanMove; }
    void SetIsCanMove(bool isCanMove) { _isCanMove = isCanMove; }
    bool PrimaryFireIsOn() const { return _primaryFireIsOn; }
    void SetPrimaryFireIsOn(bool isOn) { _primaryFireIsOn = isOn; }

    // ---- the target of its aim
    bool TargetAimed() const { return _targetAimed; }
    /// The last unit that it has aimed at; null if there was none.
    const engine::Ref<VehicleController>& Target() const { return _target; }
    void AimAt(VehicleController* target);
    /// Still aims, though nothing is under the sight in this frame.
    void KeepTargetAimed() { _targetAimed = true; }
    void LoseTarget() { _targetAimed = false; }

    // ---- where it is, and how it moves
    glm::vec3 Position() const { return Owner().WorldPosition(); }
    glm::vec3 WeaponPosition() const { return Position() + glm::vec3(0, 1.3f, 0); }
    virtual glm::vec3 WeaponForward() const { return Owner().Forward(); }
    glm::vec3 IndicatorPointPosition() const { return Position() + _indicatorDelta; }
    /// The point at which its camera looks.
    virtual glm::vec3 CamSightPoint() const { return {}; }
    /// The points at which other units aim.
    glm::vec3 AimPoint() const override { return WeaponPosition(); }
    glm::vec3 CritAimPoint() const override { return AimPoint(); }
    glm::vec3 Velocity() const;
    /// Sets the velocity of a copy, which comes from its stream.
    void SetPosSyncVelocity(const glm::vec3& velocity) { _posSyncVelocity = velocity; }
    glm::vec3 AngularVelocity() const;
    glm::vec3 LocalVelocity() const { return glm::conjugate(Owner().WorldRotation()) * Velocity(); }
    glm::vec3 LocalAngularVelocity() const { return glm::conjugate(Owner().WorldRotation()) * AngularVelocity(); }
    float CurrentSpeed() const { return LocalVelocity().z; }
    /// Metres a second.
    float MaxSpeed() const { return _maxSpeed; }
    float CurrentSpeedRatio() const { return _maxSpeed > 0 ? CurrentSpeed() / _maxSpeed : 0; }
    /// The rotation that it had when it was last stored.
    const glm::quat& LastRot() const { return _lastRot; }
    void StoreRotation() { _lastRot = Owner().WorldRotation(); }

    // ---- its objects; each may be missing
    engine::RigidBody* Rb() const { return _rb.Get(); }
    /// Lets the physics move it, or leaves that to its object.
    void EnableRigidbody(bool isSimulated);
    virtual engine::SceneObject* Body() const;
    engine::Collider* BodyCollider() const override { return nullptr; }
    virtual engine::Collider* CritCollider() const { return nullptr; }
    engine::BoxCollider* Bumper() const { return _bumper.Get(); }
    engine::Bounds BodyMeshBounds() const override;
    virtual ::WeaponKit* WeaponKit() const { return nullptr; }
    virtual engine::SceneObject* CannonEnd() const { return nullptr; }
    virtual void ResetGunPosition() {}
    engine::SceneObject* LookPoint() const { return _lookPoint.Get(); }
    /// The camera moves between these two.
    engine::SceneObject* CameraPoint() const { return _cameraPoint.Get(); }
    engine::SceneObject* CameraEndPoint() const { return _cameraEndPoint.Get(); }
    const glm::vec3& CameraTranslationAxis() const { return _cameraTranslationAxis; }

    // ---- the templates of its effects
    const std::string& TerrainHitPrefabPath() const { return _terrainHitPrefabPath; }
    const std::string& HitPrefabPath() const { return _hitPrefabPath; }
    const std::string& ExplosionPrefabPath() const { return _explosionPrefabPath; }
    /// That of the weapon in its hands.
    const std::string& ShotPrefabPath() const { return _shotPrefabPath; }
    void SetShotPrefabPath(const std::string& path) { _shotPrefabPath = path; }
    const std::string& ShellPrefabPath() const { return _shellPrefabPath; }

    // ---- what steers it
    virtual float XAxisControl() const;
    virtual float YAxisControl() const;
    virtual float TurretAxisControl() const;
    virtual bool FirePrimaryBtn() const;
    bool FirePrimaryBtnDown() const;
    bool DoubleTap() const;
    bool PunchBtn() const;

    // ---- what its owner publishes
    /// "sc" for a player's score, "btsc901" for that of bot 901.
    std::string GetStringKey(StatisticKey key) const;
    /// Writes a property of the local player, or for a bot one of the room.
    void SetCustomProperties(StatisticKey key, realtime::Value value);
    /// Null while the owner has not published the figure.
    const realtime::Value* Published(StatisticKey key) const;
    /// Takes a bot's score, kills and deaths from the room.
    void CheckAllBotStats();

    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;
    /// False for a unit that the battle has refused.
    bool HasJoined() const { return _hasJoined; }
    /// Calls a hook of every part.
    template <class... Arguments> void Tell(void (UnitPart::*hook)(Arguments...), Arguments... arguments) {
        for (const engine::Ref<UnitPart>& part : _parts)
            if (part) ((*part).*hook)(arguments...);
    }

protected:
    void OnDestroyed() override;
    virtual void OnAimingStatusChange(bool /*isAiming*/) {}
    /// Gives objects that were added below it the unit's layer and visibility.
    void AdoptNewObjects();

    engine::Inject<realtime::Client> _client;
    engine::Inject<ProfileInfo> _profileInfo;
    float _rotationSpeedQualifier = 1.2f;  // set by the template

private:
    void GetInnerComponents();
    bool TakeDescription();
    bool IsSecondCopyOfMyAccount() const;
    void GiveWayToSecondCopy();
    void FillStatistic();
    void SetUpMain();
    void TakeFirstAvailability();
    void RoomPropsChanged();
    void ApplyAvailability();
    void ApplyVisibility();

    engine::Inject<MoveStatistic> _moveStatistic;

    TankData _data;
    // Set by the template.
    int _id = 0;
    int _tankGroup = 0;  // for a unit without an entry in the catalogue
    std::string _terrainHitPrefabPath, _hitPrefabPath, _explosionPrefabPath, _shotPrefabPath, _shellPrefabPath;

    engine::Ref<realtime::NetworkView> _networkView;
    engine::Ref<engine::RigidBody> _rb;
    engine::Ref<engine::BoxCollider> _bumper;
    engine::Ref<engine::SceneObject> _lookPoint, _cameraPoint, _cameraEndPoint;
    engine::Ref<UnitMembership> _membership;
    std::vector<engine::Ref<UnitPart>> _parts;

    std::shared_ptr<VehicleInfo> _vehicleInfo;
    std::shared_ptr<PlayerStat> _statistics;
    BattleVehicleStatus _status;
    glm::vec3 _indicatorDelta{0}, _cameraTranslationAxis{0};
    glm::vec3 _posSyncVelocity{0};
    glm::quat _lastRot{1, 0, 0, 0};
    float _maxSpeed = 5, _odometer = 0, _inactivityTime = 0;
    engine::Ref<VehicleController> _target;
    bool _isBot = false, _hasJoined = false, _hasDoubleExperience = false;
    bool _isAvailable = false, _isExistanceSynchronized = false, _isVisible = true, _isInvulnerable = false;
    bool _isAiming = false, _isReloading = false, _isThrowing = false, _isPunching = false, _isSprinting = false;
    bool _isCanMove = true, _primaryFireIsOn = true, _targetAimed = false;
};
