/*
 * Casts a ray for the sight, keeps what it hit, and decides from that whether the weapon is on a
 * target. Gunsight and BotGunsight first set both sight points at a fixed distance; if he is
 * aiming, they then cast the ray and go on to OnWeaponAimed. That looks for a soldier, a mine or a
 * turret at the hit, tells the controller, and sends TargetAimed. The decision reads what Cast has
 * stored, so the ray has to come first. CloneGunsight casts too, but decides nothing.
 */
#include "game/features/battle/units/soldier/SoldierAiming.h"

#include "engine/graphics/Camera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/sights/StaticGunSightCRV.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/ILandmine.h"
#include "game/features/battle/units/soldier/SoldierClone.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(SoldierAiming);

namespace {
/// A copy's ray begins 1 m before the streamed point and ends half a metre behind it.
constexpr float CLONE_RAY_LENGTH = 1.5f;
constexpr float IDEAL_CAST_RADIUS = .1f;
}  // namespace

/// Until he aims for the first time he looks straight ahead.
void SoldierAiming::OnUnitCreated() { LookAt(Soldier().WeaponPosition() + Owner().Forward() * SIGHT_DISTANCE); }

void SoldierAiming::OnLateFrame() {
    if (!HasUnit() || !Unit().IsAvailable() || !Unit().IsMain()) return;
    if (Soldier().AutoMode()) BotGunsight();
    else Gunsight();
}

void SoldierAiming::LookAt(const glm::vec3& point) {
    Soldier().SetCamSightPoint(point);
    Soldier().SetGunSightPoint(point);
}

void SoldierAiming::Gunsight() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    SoldierController& soldier = Soldier();
    const glm::vec3 lens = camera->Owner().WorldPosition(), forward = camera->Owner().Forward();
    LookAt(lens + forward * SIGHT_DISTANCE);
    StaticGunSightCRV::Instance->MoveStaticGunsight(soldier.CamSightPoint());
    _hasHit = false;
    if (!soldier.IsAiming() && !soldier.IsSprintAiming()) return;

    Cast(lens, forward, AIM_DISTANCE);
    // Only the gun's point moves to the surface. With a wall 20 m away it lies at 20 m, while the
    // camera's point stays at 50 m.
    if (_hasHit) soldier.SetGunSightPoint(_gunsightHit.point);
    OnWeaponAimed();
}

void SoldierAiming::BotGunsight() {
    // Calling an empty std::function would throw.
    if (!botAimingPoint) return;
    SoldierController& soldier = Soldier();
    const glm::vec3 weapon = soldier.WeaponPosition(), direction = Normalized(botAimingPoint() - weapon);
    LookAt(weapon + direction * SIGHT_DISTANCE);
    _hasHit = false;
    if (!soldier.IsAiming() || !soldier.WeaponKit()) return;

    Cast(weapon, direction, AIM_DISTANCE);
    // Here both points go to the hit, so the camera's point does not stay at 50 m as it does in
    // Gunsight.
    if (_hasHit) LookAt(_gunsightHit.point);
    OnWeaponAimed();
}

void SoldierAiming::CloneGunsight() {
    SoldierController& soldier = Soldier();
    const glm::vec3 point = soldier.Clone().GunSightPointSync();
    const glm::vec3 back = Normalized(soldier.WeaponPosition() - point);
    // `back` leads from the streamed point towards his weapon, so the ray runs away from him and
    // finds a surface slightly before or behind that point.
    Cast(point + back, -back, CLONE_RAY_LENGTH);
    soldier.SetGunSightPoint(point);
}

/// Forgets his target. Otherwise a soldier who fires by himself would hold fire at the first one of his next life.
void SoldierAiming::OnDied() {
    Unit().LoseTarget();
    _aimingDecisionInertiaCount = 0;
}

void SoldierAiming::Cast(const glm::vec3& origin, const glm::vec3& direction, float distance) {
    const auto hit = _physics->Raycast(origin, direction, distance, Unit().HitMask());
    // A miss leaves the previous hit in `_gunsightHit`, so it means something only while `_hasHit`
    // is set.
    _hasHit = hit.has_value();
    if (hit) _gunsightHit = *hit;
}

// ---- the decision

void SoldierAiming::OnWeaponAimed() {
    SoldierController& soldier = Soldier();
    // This runs during a hold as well, so that SoldierUnderSight answers for the latest ray.
    LookUnderSight();
    // With a limit of 3, the decision that finds a target sets the count to 3, the next three
    // calls keep it aimed without a check, and the fourth decides anew.
    if (_aimingDecisionInertiaCount > 0) {
        --_aimingDecisionInertiaCount;
        soldier.KeepTargetAimed();
        return Announce(soldier.PlayerId(), true);
    }
    if (!_target) LookStraightAhead();
    if (!CheckValidTarget()) {
        soldier.LoseTarget();
        return Announce(soldier.PlayerId(), false);
    }
    const bool wasAimed = soldier.TargetAimed();
    // The pointer is null when a mine, a turret or only the ideal target made the aim valid.
    soldier.AimAt(_target.Get());
    // A soldier who stays aimed at is neither announced again nor does he renew the hold; a mine
    // or a turret gets past this line each time.
    if (wasAimed && !_isDangerousItem) return;
    if (_target || _idealTarget) Announce((_target ? _target : _idealTarget)->PlayerId(), true);
    if (!soldier.IsSteeredByPlayer()) _aimingDecisionInertiaCount = _aimingDecisionInertiaLimit;
}

void SoldierAiming::LookUnderSight() {
    const SceneObject* object = _hasHit ? &_gunsightHit.collider->Owner() : nullptr;
    // The search goes upwards from the collider's object, so a hit on a limb or the head still
    // finds the soldier. A friend is kept here too, and CheckValidTarget sorts him out.
    _target = object ? object->GetAbove<SoldierController>() : nullptr;
    _isDangerousItem = false;
    if (!object || _target) return;
    const auto* turret = object->GetAbove<BaseTurret>();
    _isDangerousItem = IsEnemysMine(*object) || (turret && !turret->IsFriend(Unit()));
}

void SoldierAiming::LookStraightAhead() {
    const VehicleController& unit = Unit();
    // The sweep follows the weapon's own direction, not the sight's ray, and its radius forgives a
    // near miss.
    const auto hit = _physics->SphereCast(unit.WeaponPosition(), IDEAL_CAST_RADIUS, unit.WeaponForward(), AIM_DISTANCE,
                                          unit.HitMask());
    _idealTarget = hit ? hit->collider->Owner().GetAbove<SoldierController>() : nullptr;
}

bool SoldierAiming::IsDangerousMine(const SceneObject& object) const {
    const auto* mine = object.GetAbove<ILandmine>();
    return mine && (mine->OwnerID() != Unit().PlayerId() ||
                    glm::distance(object.WorldPosition(), Unit().Position()) > ILandmine::MIN_DISTANCE_FOR_EXPLOSION);
}

bool SoldierAiming::IsEnemysMine(const SceneObject& object) const {
    const auto* mine = object.GetAbove<ILandmine>();
    return mine && !StaticContainer::IsFriendOfItemOwner(&Unit(), BattleController::FindVehicle(mine->OwnerID()));
}

bool SoldierAiming::CheckValidTarget() const {
    if (_isDangerousItem) return true;
    const VehicleController& unit = Unit();
    const bool isTeamMode = BattleController::Instance->IsTeamMode();
    // Without teams friendship alone protects; in team mode the team's id decides, in `isPrey`
    // below.
    if (!isTeamMode && StaticContainer::AreFriends(&unit, _target.Get())) return false;
    const auto isPrey = [&](const Ref<SoldierController>& other) {
        return other && other->IsAlive() && !(isTeamMode && other->TeamId() == unit.TeamId());
    };
    // A player's ray must hit the soldier himself, while a bot may also take the one straight
    // ahead of its weapon.
    return isPrey(_target) || (unit.IsBot() && isPrey(_idealTarget));
}

void SoldierAiming::Announce(int targetId, bool isAimed) const {
    Dispatcher::Send(EventId::TargetAimed, EventInfo_IIB(Unit().PlayerId(), targetId, isAimed));
}
