/*
 * Runs a tower through searching, turning and firing. The master sends out a target when a search
 * is due, SetTarget stores it, and from then on each client checks it every frame, turns to it and
 * times the shots by the realtime client's clock. A target that fails the check is dropped
 * locally, and the tower idles until a target is set again.
 */
#include "game/features/battle/items/turrets/TurretTower.h"

#include "engine/particles/Tracer.h"
#include "engine/physics/Physics.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/TankIndicators.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/turrets/TurretWeaponSearchStrategy.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/state/catalogue/consumables/VehicleEffect.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/AudioSourceExtensions.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(TurretTower, _firePoint, _lookPoint, _shotSounds, _tracer, _shotPrefabPath, _layersCheck, _damage,
          _damageFloatingK, _damageType, _rateOfFire, _rotationSpeed, _fireRadius, _needRotateTower, _shellType);

namespace {
constexpr const char* RPC_SET_TARGET = "SetTarget";
constexpr float SLOW_COEFFICIENT = .3f, ALIGNED_DEGREES = 5;
constexpr double SEARCH_WAITING_TIME = 1, MIN_PUASE_TO_SHOW_DAMAGE = .1;

// The target must have a body. TargetIsAccessible tests that before OnFrame goes on to turn and
// fire.
glm::vec3 CenterOf(const ITargetable& target) { return target.BodyCollider()->WorldBounds().center; }
}  // namespace

void TurretTower::OnWake() {
    if (!_firePoint) Log::Error(this, "Fire point not found!");
    _turret = Owner().GetAbove<BaseTurret>();
    _audioSource = &Owner().Add<AudioSource>();
    if (_shotSounds) AudioSourceExtensions::CopyProperties(*_audioSource, *_shotSounds);
    Pool::PoolManager::PreWarm(_shotPrefabPath, 1);
}

void TurretTower::ApplyParameter(const VehicleEffect& effect) {
    using Modifier = VehicleEffect::ModifierType;
    if (effect.Type() == VehicleEffect::ParameterType::RoF) _rateOfFire = effect.ModValue();
    if (effect.Type() != VehicleEffect::ParameterType::Attack) return;
    _damage = effect.ModValue();
    // The kind of modifier decides what RollDamage multiplies the value by, so value and kind have
    // to change together.
    _damageType = effect.ModType() == Modifier::Product ? DamageType::ByTargetArmor
                  : effect.ModType() == Modifier::Sum   ? DamageType::ByOwnerAttack
                                                        : DamageType::Fixed;
}

void TurretTower::OnFrame() {
    if (!_turret->IsAppeared() || BattleController::IsBattleFinished()) return;
    SearchWhenDue();
    // After a target is dropped, idling starts in the next frame. Turning stands before the time
    // test, so the tower keeps following its target between shots.
    if (!_target) WaitingTarget();
    else if (!TargetIsAccessible(*_target)) _target = nullptr;
    else if (RotateToTarget() && _client->Time() >= _nextShootTime) Attack();
}

// ---- its target

/// The master also repeats an unchanged target, since it may be out of sight only on the client of the owner, who books
/// the hits.
void TurretTower::SearchWhenDue() {
    if (_client->Time() < _nextSearchTime) return;
    // The time moves on before the master test, so a client that becomes master later keeps the
    // same pace of one search a second.
    _nextSearchTime = _client->Time() + SEARCH_WAITING_TIME;
    if (!_client->IsMasterClient()) return;
    // A target is not stored here but in SetTarget, so the master too depends on the call coming
    // back to it.
    if (const ITargetable* target = _target ? _target.Get() : TurretWeaponSearchStrategy(*this).GetTarget())
        _turret->NetworkView()->Call(RPC_SET_TARGET, realtime::CallTarget::All, {target->ID()});
}

void TurretTower::SetTarget(int targetId) {
    // Units are searched first, so an id found among them is not looked up among the turrets.
    if (VehicleController* unit = BattleController::FindVehicle(targetId)) _target = unit;
    else if (const auto* turret = BattleController::allTurrets->Find(targetId)) _target = *turret;
    else Log::Warning(this, fmt::format("Not found targetID: {}", targetId));
}

bool TurretTower::TargetIsAccessible(const ITargetable& target) const {
    if (!target.IsAlive() || target.IsInvulnerable() || !target.BodyCollider()) return false;
    const glm::vec3 center = CenterOf(target);
    if (glm::distance(Owner().WorldPosition(), center) > _fireRadius) return false;
    // The line ends at the look point, where it can meet the turret's own collider; that one does
    // not count as blocking the view.
    const auto hit = Physics::Current().Linecast(center, LookPoint(), _layersCheck, Triggers::Ignore);
    return !hit || hit->collider->Owner().GetAbove<BaseTurret>() == _turret.Get();
}

// ---- turning

/// True once it points at the target.
bool TurretTower::RotateToTarget() {
    const glm::vec3 direction = CenterOf(*_target) - Owner().WorldPosition();
    // At 150 degrees a second, a frame of .02 seconds turns it by at most 3 degrees.
    Owner().SetWorldRotation(
        RotateTowards(Owner().WorldRotation(), LookRotation(direction), _rotationSpeed * Time().delta));
    return Angle(Owner().Forward(), direction) <= ALIGNED_DEGREES;
}

/// Levels the barrel, then sweeps around. Both go by the turret's own axes, so that it also sweeps on a slope.
void TurretTower::WaitingTarget() {
    if (!_needRotateTower) return;
    const float step = _rotationSpeed * SLOW_COEFFICIENT * Time().delta;
    // `level` keeps the yaw and drops pitch and roll. From less than one degree away the sweep
    // starts from `level` itself, which removes the small rest.
    const glm::quat rotation = Owner().Rotation(), level = FromEuler({0, Owner().Angles().y, 0});
    Owner().SetRotation(Angle(rotation, level) >= 1 ? RotateTowards(rotation, level, step)
                                                    : level * AngleAxis(step, {0, 1, 0}));
}

// ---- firing

void TurretTower::Attack() {
    // A rate of zero or less means no shots, and would break the division below. At 120 a minute,
    // a shot due at 10.00 but fired at 10.01 in a frame of .02 puts the next at 10.50; after a
    // long idle time missed shots are not made up.
    if (_rateOfFire <= 0) return;
    // A shot that was due within this frame counts from that moment, so that it keeps its rate at any frame rate.
    _nextShootTime = std::max(_nextShootTime, _client->Time() - Time().delta) + 60 / _rateOfFire;
    ShowShot(CenterOf(*_target));
    // RollDamage and Book use the owner's unit without a test, so it has to be checked here.
    if (_turret->OwnerUnit() && _turret->DealsDamage()) Book();
}

void TurretTower::ShowShot(const glm::vec3& point) {
    const glm::vec3 muzzle = _firePoint ? _firePoint->WorldPosition() : LookPoint();
    VFX::PlayEffect(_shotPrefabPath, muzzle, LookRotation(point - muzzle));
    if (_tracer) _tracer->Show(muzzle, point);
    if (_shotSounds) _shotSounds->PlayRandom(*_audioSource, SettingsValues::SoundVolume());
    _target->PlayVictimHitEffect(point, Owner().Forward());
}

int TurretTower::RollDamage() const {
    float damage = _damage;
    // For these two kinds `_damage` is a factor: .2 against a maximum armour of 500 gives 100. A
    // fixed damage passes through unchanged.
    if (_damageType == DamageType::ByTargetArmor) damage *= float(_target->MaxArmor());
    if (_damageType == DamageType::ByOwnerAttack) damage *= float(_turret->OwnerUnit()->Attack());
    // With a spread of .1, a damage of 100 comes out between 90 and 110.
    return ToInt(damage * (1 - Random::Current().Range(-_damageFloatingK, _damageFloatingK)));
}

void TurretTower::Book() {
    const int damage =
        _target->TakeHit({_turret->OwnerID(), RollDamage(), _target->MyTransform().WorldPosition(), _shellType});
    // The hit has already been taken at this point, so the pause limits only the indicator.
    // `_lastShowDamageTime` holds the end of the pause: after a hit shown at 10.0, those up to
    // 10.1 are not shown.
    if (!_turret->OwnerUnit()->IsMain() || damage == 0 || _client->Time() <= _lastShowDamageTime) return;
    TankIndicators::TargetTakesHit(damage, _target->ID());
    _lastShowDamageTime = _client->Time() + MIN_PUASE_TO_SHOW_DAMAGE;
}
