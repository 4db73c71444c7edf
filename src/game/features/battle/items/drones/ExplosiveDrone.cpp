#include "game/features/battle/items/drones/ExplosiveDrone.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/items/Landmine.h"
#include "game/features/battle/items/drones/DroneStrategy.h"
#include "game/features/battle/shells/ShellHitDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/damage/SoldierDamage.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/SettingsValues.h"

using namespace engine;

COMPONENT(ExplosiveDrone, _vehCheckMask, _distanceToTarget, _explosionLowEffectPath, _explosionHighEffectPath);

namespace {
constexpr int LEVEL_OF_HIGH_EFFECTS = 2;
}

void ExplosiveDrone::ApplyParameters() {
    Drone::ApplyParameters();
    _distanceToTarget = GetCounsumableInfo().radius;
    Pool::PoolManager::PreWarm(BlastPath(), 1);
}

const std::string& ExplosiveDrone::BlastPath() const {
    return SettingsValues::GraphicsLevel() < LEVEL_OF_HIGH_EFFECTS ? _explosionLowEffectPath : _explosionHighEffectPath;
}

/// Without a target it waits at the height of the nearest waypoint.
float ExplosiveDrone::GetNewHeight() {
    const auto* strategy = Owner().Get<DroneStrategy>();
    if (!_spawnNode && _pathGraph) _spawnNode = _pathGraph->GetNearestNode(Owner().WorldPosition());
    if (!_spawnNode || (strategy && strategy->GetMoveTarget())) return Drone::GetNewHeight();
    return _spawnNode->position.y + Drifting();
}

void ExplosiveDrone::OnDestroyed() {
    if (MayShowEffects()) {
        if (DealsDamage()) Explode();
        VFX::PlayEffect(BlastPath(), Owner().WorldPosition(), glm::identity<glm::quat>());
    }
    Drone::OnDestroyed();
}

void ExplosiveDrone::Explode() {
    std::set<const ITargetable*> handled{this};
    for (const Ref<Collider>& collider : Physics::Current().OverlapSphere(
             Owner().WorldPosition(), GetCounsumableInfo().radius, BattleLayers::CommonVehicleMask())) {
        if (!collider) continue;
        const SceneObject& object = collider->Owner();
        if (auto* mine = object.GetAbove<Landmine>()) {
            if (object.Tag() == "Landmine") mine->ForceExplodeWithDelay();
        } else if (const auto* turret = object.GetAbove<BaseTurret>()) {
            if (handled.insert(turret).second) ExplodeTurret(*turret);
        } else if (auto* unit = object.GetAbove<VehicleController>()) {
            if (handled.insert(unit).second) ExplodePlayer(*unit);
        }
    }
}

void ExplosiveDrone::ExplodeTurret(const BaseTurret& turret) const {
    if (!turret.OwnerUnit() || !OwnerUnit() || !CheckVictimAvailability(turret.AimPoint())) return;
    ShellHitDispatcher::AccumulateDamage(turret.ID(), OwnerID(), DamageTo(*turret.OwnerUnit()), {},
                                         ShellType::ExplosiveDrone);
}

void ExplosiveDrone::ExplodePlayer(VehicleController& unit) const {
    if (!OwnerUnit() || !(CheckVictimAvailability(unit.AimPoint()) || CheckVictimAvailability(unit.CritAimPoint())))
        return;
    const int damage = unit.IsImmuneToDamage() ? 0 : DamageTo(unit);
    if (auto* soldier = unit.FindPart<SoldierDamage>(); soldier && unit.Armor() > damage)
        soldier->OnExplosionHitEvent(Owner());
    ShellHitDispatcher::AccumulateDamage(unit.PlayerId(), OwnerID(), damage, unit.Position(),
                                         ShellType::ExplosiveDrone);
}

/// The point is within the blast's radius, and not behind cover.
bool ExplosiveDrone::CheckVictimAvailability(const glm::vec3& point) const {
    const glm::vec3 position = Owner().WorldPosition();
    return glm::distance(position, point) <= GetCounsumableInfo().radius &&
           !Physics::Current().Linecast(position, point, _vehCheckMask, Triggers::Ignore);
}
