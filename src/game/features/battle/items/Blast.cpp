/*
 * Deals the damage of an exploding item and plays its effect, in two entry points, Explode and
 * Show, that don't call each other. Explode collects the colliders in the item's radius and sorts
 * each into mine, turret or unit; mines get a delayed explosion, the others a hit through TakeHit.
 * Radius, owner and damage come from the BattleItem that OnWake looks up, so neither hits nor
 * cover checks work before it has run.
 */
#include "game/features/battle/items/Blast.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/Landmine.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/damage/SoldierDamage.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/SettingsValues.h"

using namespace engine;

COMPONENT(Blast, _shellType, _turretShellType, _vehCheckMask, _height, _sparesCoveredTurrets, _reachesHeadsAlone,
          _explosionLowEffectPath, _explosionHighEffectPath);

namespace {
constexpr std::string_view LANDMINE_TAG = "Landmine";
constexpr int LEVEL_OF_HIGH_EFFECTS = 2, BLASTS_AT_ONCE = 3;
}  // namespace

void Blast::OnWake() {
    _item = Owner().Get<BattleItem>();
    Pool::PoolManager::PreWarm(EffectPath(), BLASTS_AT_ONCE);
}

void Blast::Show() const { VFX::PlayEffect(EffectPath(), Owner().WorldPosition(), glm::identity<glm::quat>()); }

const std::string& Blast::EffectPath() const {
    return SettingsValues::GraphicsLevel() < LEVEL_OF_HIGH_EFFECTS ? _explosionLowEffectPath : _explosionHighEffectPath;
}

void Blast::Explode(int killerId) const {
    std::set<const ITargetable*> handled;  // a body has several colliders
    for (const Ref<Collider>& collider : Physics::Current().OverlapSphere(
             Owner().WorldPosition(), _item->GetCounsumableInfo().radius, BattleLayers::CommonVehicleMask())) {
        // The item's own colliders lie in the sphere too and must not count as a target.
        if (!collider || collider->Owner().GetAbove<Blast>() == this) continue;
        const SceneObject& object = collider->Owner();
        if (auto* mine = object.GetAbove<Landmine>()) {
            // Mines bypass `handled`: if several colliders start several delays, the first to end
            // marks the mine as spent and ForceExplode ignores the others.
            if (object.Tag() == LANDMINE_TAG) mine->ForceExplodeWithDelay();
        } else if (const auto* turret = object.GetAbove<BaseTurret>()) {
            if (handled.insert(turret).second) ExplodeTurret(*turret);
        } else if (auto* unit = object.GetAbove<VehicleController>()) {
            if (handled.insert(unit).second) ExplodePlayer(*unit, killerId);
        }
    }
}

void Blast::ExplodeTurret(const BaseTurret& turret) const {
    const VehicleController* turretOwner = turret.OwnerUnit();
    // The damage is worked out against the turret's owner, so a turret without one is left alone.
    if (!turretOwner || !_item->OwnerUnit() || (_sparesCoveredTurrets && !CheckVictimAvailability(turret))) return;
    turret.TakeHit({_item->OwnerID(), _item->DamageTo(*turretOwner), {}, _turretShellType});
}

void Blast::ExplodePlayer(VehicleController& unit, int killerId) const {
    if (!_item->OwnerUnit() || !CheckVictimAvailability(unit)) return;
    const int damage = unit.TakeHit({killerId, _item->DamageTo(unit), unit.Position(), _shellType});
    // The comparison is strict: with a damage of 50, an Armor() of 51 after the hit raises the
    // event, and 50 does not.
    if (auto* soldier = unit.FindPart<SoldierDamage>(); soldier && unit.Armor() > damage)
        soldier->OnExplosionHitEvent(Owner());
}

/// The target is within the radius, and its body or its head is not behind cover.
bool Blast::CheckVictimAvailability(const ITargetable& target) const {
    const glm::vec3 position = Owner().WorldPosition(), eye = position + glm::vec3(0, _height, 0);
    const auto isNear = [&](const glm::vec3& point) {
        return glm::distance(position, point) <= _item->GetCounsumableInfo().radius;
    };
    const auto isInOpen = [&](const glm::vec3& point) {
        return !Physics::Current().Linecast(eye, point, _vehCheckMask, Triggers::Ignore);
    };
    const bool isBodyNear = isNear(target.AimPoint());
    // Without the flag the head shares the body's result. With a radius of 5, a body at 5.1 and a
    // head at 4.9 are hit only if the flag is set.
    const bool isHeadNear = _reachesHeadsAlone ? isNear(target.CritAimPoint()) : isBodyNear;
    return (isBodyNear && isInOpen(target.AimPoint())) || (isHeadNear && isInOpen(target.CritAimPoint()));
}
