/*
 * Resolves a soldier's shot in two steps for FirearmsController: Aim turns what his sight rests on
 * into a Shot, and Shoot shows it and has Book deal the damage on the owner's client. Mines and
 * turrets are the exception: Aim itself hits them, so it must be called once for a shot and not
 * merely to look. Each client aims with its own copy of the soldier, and tests of IsMine keep the
 * copies from booking damage. Reload is the remote entry that hands a reload on to
 * FirearmsController.
 */
#include "game/features/battle/weapons/SoldierShots.h"

#include "engine/animation/Animator.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/marks/TankIndicators.h"
#include "game/features/battle/hud/sights/StaticGunSightCRV.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/soldier/WeaponKit.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(SoldierShots);
REMOTE_CALLS(SoldierShots, Reload);

namespace {
// All three are compared with an object's tag, CRIT_ZONE_COLLIDER_NAME too.
constexpr std::string_view CRIT_ZONE_COLLIDER_NAME = "CritZone", LANDMINE_TAG = "Landmine", TURRET_TAG = "Turret";
/// Each hit on a body takes an effect of its own; one object serves all flashes of a kind, and one all walls.
constexpr int BODY_HITS_AT_ONCE = 16;
}  // namespace

void SoldierShots::OnUnitCreated() {
    Pool::PoolManager::PreWarm(Unit().TerrainHitPrefabPath(), 1);
    Pool::PoolManager::PreWarm(Unit().HitPrefabPath(), BODY_HITS_AT_ONCE);
}

void SoldierShots::Reload(int playerId, float seconds) {
    if (!HasUnit() || playerId != Unit().PlayerId()) return;
    // In FirearmsController::Reloading an infinite time would never end, and a NaN would skip the
    // loop and refill almost at once. The flag keeps the warning to one for this soldier.
    if (std::isfinite(seconds)) Unit().Part<FirearmsController>().Reload(seconds);
    else if (!std::exchange(_hasRefusedReload, true))
        Log::Warning(this, fmt::format("Player {} has sent a reload time that is not finite", playerId));
}

// ---- what the shot hits

bool SoldierShots::MayShoot() const {
    const SoldierController& soldier = Soldier();
    return soldier.IsAlive() && soldier.IsAvailable() && !soldier.IsThrowing() && soldier.FirePermission() &&
           !BattleController::IsBattleFinished();
}

// An empty result means that no shot is fired and no cartridge spent; a Shot without a victim is
// still fired, at a surface or into the air.
std::optional<Shot> SoldierShots::Aim() const {
    const SoldierController& soldier = Soldier();
    const RaycastHit& hit = soldier.Aiming().AimingHit();
    Shot shot{.hasHit = soldier.Aiming().HasHit(), .point = soldier.GunSightPoint(), .normal = hit.normal};
    // Without a hit the point under the sight still serves as the tracer's target.
    if (!shot.hasHit || !hit.collider) return shot;

    const SceneObject& object = hit.collider->Owner();
    if (object.Tag() == LANDMINE_TAG) HitLandmine(object);
    else if (object.Tag() == TURRET_TAG && !hit.collider->IsTrigger()) HitTurret(object);
    else shot.victim = object.GetAbove<VehicleController>();
    if (!shot.victim) return shot;

    if (shot.victim->IsDead() || !shot.victim->IsAvailable() || StaticContainer::AreFriends(&soldier, shot.victim))
        return std::nullopt;
    shot.damage = shot.victim->CalcDamage(soldier.Attack(), object.Tag() == CRIT_ZONE_COLLIDER_NAME);
    return shot;
}

/// Sends the mine's owner a request to set it off. A burst of automatic fire may sweep from an enemy over a friendly
/// mine, which the player does not mean.
void SoldierShots::HitLandmine(const SceneObject& mine) const {
    const auto* view = mine.GetAbove<realtime::NetworkView>();
    const SoldierAiming& aiming = Soldier().Aiming();
    if (!view || !Unit().IsMine() || !aiming.IsDangerousMine(mine)) return;
    const auto& trigger = Unit().Part<ShootingController>();
    // On automatic fire without a press of the button only an enemy's mine is set off; with a
    // press, or on manual fire, any dangerous one is.
    if (trigger.IsAutoFire() && !trigger.FirePrimaryBtn() && !aiming.IsEnemysMine(mine)) return;
    const EventInfo_II request(view->InstantiationId(), Unit().PlayerId());
    // With an owner number of 0 the request goes to the master client instead.
    if (const int owner = view->OwnerActorNumber())
        Dispatcher::Send(EventId::DestroyThisGameObject, request, Dispatcher::EventTargetType::ToSpecific, owner);
    else Dispatcher::Send(EventId::DestroyThisGameObject, request, Dispatcher::EventTargetType::ToMaster);
}

void SoldierShots::HitTurret(const SceneObject& object) const {
    const auto* turret = object.GetAbove<BaseTurret>();
    // A turret with no armour left takes no more hits; the others take the plain attack, without
    // CalcDamage.
    if (!Unit().IsMine() || !turret || turret->Armor() <= 0) return;
    turret->TakeHit({.attackerId = Unit().PlayerId(), .damage = Unit().Attack()});
}

// ---- showing and booking it

void SoldierShots::Shoot(const Shot& shot) const {
    // The flash, tracer and kick depend on his being visible; the sound does not.
    if (Unit().IsVisible()) PlayShotEffect(shot.point);
    if (WeaponKit* kit = Unit().WeaponKit()) kit->PlayShotSound();
    if (!shot.hasHit) return;
    // A mine or a turret leaves the victim null as well, so it is shown like a wall.
    if (!shot.victim) return ShowMiss(shot);
    ShowHit(shot);
    if (Unit().IsMine()) Book(shot);
}

void SoldierShots::PlayShotEffect(const glm::vec3& target) const {
    const SoldierController& soldier = Soldier();
    if (!soldier.CannonEnd()) return;
    const glm::vec3 muzzle = soldier.CannonEnd()->WorldPosition();
    VFX::PlayEffect(soldier.ShotPrefabPath(), muzzle, LookRotation(soldier.CamSightPoint() - muzzle), false);
    // OnLateFrame calls Fire only after IsWeaponReady has found a kit, which this line relies on.
    soldier.WeaponKit()->ShowTracer(target);
    soldier.Animator().Engine().SetTrigger("kick");
}

void SoldierShots::ShowMiss(const Shot& shot) const {
    Dispatcher::Send(EventId::TankShotMissed, EventInfo_I(Unit().PlayerId()));
    VFX::PlayEffectOnSurface(Unit().TerrainHitPrefabPath(), shot.point, shot.normal, false);
    Soldier().Sounds().PlayHit(shot.point);
}

/// A shot glances off an invulnerable victim as off a wall.
void SoldierShots::ShowHit(const Shot& shot) const {
    if (shot.victim->IsInvulnerable()) return Soldier().Sounds().PlayHit(shot.point);
    Unit().PlayVictimHitEffect(shot.point, shot.normal);
    Soldier().Sounds().PlayBodyHit(shot.point, Unit(), *shot.victim);
}

void SoldierShots::Book(const Shot& shot) const {
    const int damage =
        shot.victim->TakeHit({.attackerId = Unit().PlayerId(), .damage = shot.damage, .point = shot.point});
    // This client may also own soldiers other than its main one; their hits are booked but not
    // indicated.
    if (!Unit().IsMain()) return;
    StaticGunSightCRV::Instance->TargetTakesHit();
    IndicateDamage(*shot.victim, damage);
}

void SoldierShots::IndicateDamage(const VehicleController& victim, int damage) {
    // An invulnerable victim shows 0, whatever damage the caller passes.
    TankIndicators::TargetTakesHit(victim.IsInvulnerable() ? 0 : damage, victim.PlayerId());
}
