#pragma once

#include "engine/physics/LayerMask.h"
#include "game/features/battle/shells/ShellType.h"

class BaseTurret;
class ITargetable;
class SoundSetItem;
class VehicleEffect;
namespace engine {
class AudioSource;
class Tracer;
}  // namespace engine
namespace realtime {
class Client;
}

/// The turning weapon of the turret or drone above it. The master chooses its target, every client turns it and shows
/// its shots, and the turret's owner books the hits.
class TurretTower : public engine::Component {
public:
    /// What its damage is multiplied by.
    NAMED_ENUM_MEMBER(DamageType, int, Fixed, ByOwnerAttack, ByTargetArmor)

    BaseTurret& Turret() const { return *_turret; }
    ITargetable* Target() const { return _target.Get(); }
    glm::vec3 LookPoint() const { return _lookPoint->WorldPosition(); }
    /// The target lives, can be hurt, and is within range and in plain view.
    bool TargetIsAccessible(const ITargetable& target) const;

    /// Takes its damage or its rate of fire from an effect of the consumable, and ignores any other.
    void ApplyParameter(const VehicleEffect& effect);
    void SetShellType(ShellType shellType) { _shellType = shellType; }
    /// The id is a unit's player id or a turret's view id. An unknown one changes nothing.
    void SetTarget(int targetId);

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void SearchWhenDue();
    bool RotateToTarget();
    void WaitingTarget();
    void Attack();
    void ShowShot(const glm::vec3& point);
    int RollDamage() const;
    void Book();

    engine::Inject<realtime::Client> _client;

    engine::OptionalRef<engine::SceneObject> _firePoint;
    engine::Ref<engine::SceneObject> _lookPoint;
    engine::OptionalRef<SoundSetItem> _shotSounds;
    engine::OptionalRef<engine::Tracer> _tracer;
    std::string _shotPrefabPath;
    engine::LayerMask _layersCheck;
    float _damage = 0, _damageFloatingK = 0;
    DamageType _damageType = DamageType::Fixed;
    float _rateOfFire = 60;      // shots a minute
    float _rotationSpeed = 150;  // degrees a second
    float _fireRadius = 150;
    bool _needRotateTower = false;
    ShellType _shellType = ShellType::Turret;

    engine::Ref<BaseTurret> _turret;
    engine::Ref<ITargetable> _target;
    engine::Ref<engine::AudioSource> _audioSource;
    double _nextShootTime = 0, _nextSearchTime = 0, _lastShowDamageTime = 0;
};
