#include "game/features/battle/items/Landmine.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/shells/ShellHitDispatcher.h"
#include "game/features/battle/units/damage/SoldierDamage.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(Landmine, _vehCheckMask, _explosionLowEffectPath, _explosionHighEffectPath, _explosionFromAnotherMineDelay,
          _sounds, _sphereCollider);

namespace {
constexpr std::string_view LANDMINE_TAG = "Landmine", TURRET_TAG = "Turret";
constexpr glm::vec3 UPWARDS{0, 1, 0};
constexpr float GROUND_RAY_LENGTH = 20, BLAST_HEIGHT = .5f;
constexpr int LEVEL_OF_HIGH_EFFECTS = 2, BLASTS_AT_ONCE = 3;
}  // namespace

void Landmine::OnItemCreated() {
    Dispatcher::Subscribe(EventId::DestroyThisGameObject, On<&Landmine::NetworkDestroy>(this));
    Dispatcher::Subscribe(EventId::DestroyAllConsumableObjects, On<&Landmine::SoftDestroy>(this));
    Dispatcher::Subscribe(EventId::DestroyBotRelatedGameObjects, On<&Landmine::SoftDestroyByBot>(this));
    Pool::PoolManager::PreWarm(ExplosionEffectPath(), BLASTS_AT_ONCE);
    ShowSide();
    ApplyParameters();
    PutCorrectly();
}

void Landmine::ApplyParameters() {
    _sphereCollider->SetRadius(GetCounsumableInfo().activationRadius);
    ArmAfterActivationTime();
}

void Landmine::ArmAfterActivationTime() {
    if (IsMine()) CallLater(On<&Landmine::Activation>(this), GetCounsumableInfo().activationTime);
}

void Landmine::PutCorrectly() {
    const glm::vec3 position = Owner().WorldPosition();
    const auto ground =
        Physics::Current().Raycast(position + UPWARDS, -UPWARDS, GROUND_RAY_LENGTH, BattleLayers::TerrainLayerMask());
    if (!ground) return;
    Owner().SetWorldPosition(ground->point + (position.y - GetBottomY()) * ground->normal);
    Owner().SetWorldRotation(FromToRotation(UPWARDS, ground->normal));
}

float Landmine::GetBottomY() const {
    float bottom = Owner().WorldPosition().y;
    for (const MeshRenderer* renderer : Owner().GetAllBelow<MeshRenderer>())
        bottom = std::min(bottom, renderer->WorldExtent().min.y);
    return bottom;
}

// ---- what sets it off

void Landmine::OnContact(Collider& other) { CheckVictimForExplode(other); }

void Landmine::CheckVictimForExplode(Collider& other) {
    if (_activated && IsEnemy(other)) ForceExplode(NO_KILLER);
}

bool Landmine::IsEnemy(const Collider& other) const {
    const VehicleController* owner = OwnerUnit();
    if (const auto* unit = other.Owner().GetAbove<VehicleController>())
        return unit->IsAvailable() && unit != owner && !StaticContainer::IsFriendOfItemOwner(unit, owner);
    const auto* turret = other.Owner().GetAbove<BaseTurret>();
    return turret && owner && !turret->IsFriend(*owner);
}

void Landmine::ForceExplode(int killerId) {
    if (IsMine() && _activated && !IsSpent()) RadiusExplode(killerId);
}

Routine Landmine::ExplodeDelay() {
    co_await Seconds(_explosionFromAnotherMineDelay);
    ForceExplode(NO_KILLER);
}

void Landmine::NetworkDestroy(const ItemShotEvent& itemAndKiller) {
    if (itemAndKiller.viewId == View().InstantiationId()) ForceExplode(itemAndKiller.shooterId);
}

// ---- removal

void Landmine::SoftDestroy() {
    _isTeamWin = true;
    RemoveFromBattle();
}

void Landmine::SoftDestroyByBot(int playerId) {
    if (playerId == OwnerID()) SoftDestroy();
}

void Landmine::OnDestroyed() {
    if (MayShowEffects() && !IsSpent()) ShowExplosion();
}

// ---- the blast

void Landmine::RadiusExplode(int killerId) {
    _exploded = true;
    ShowExplosion();
    std::set<const ITargetable*> damaged;
    for (const Ref<Collider>& collider : Physics::Current().OverlapSphere(
             Owner().WorldPosition(), GetCounsumableInfo().radius, BattleLayers::CommonVehicleMask())) {
        if (!collider) continue;
        const SceneObject& object = collider->Owner();
        if (auto* mine = object.GetAbove<Landmine>()) {
            if (mine != this && object.Tag() == LANDMINE_TAG) mine->ForceExplodeWithDelay();
        } else if (const auto* turret = object.GetAbove<BaseTurret>()) {
            if (object.Tag() == TURRET_TAG && !collider->IsTrigger() && damaged.insert(turret).second)
                HitTurret(*turret);
        } else if (auto* unit = object.GetAbove<VehicleController>()) {
            if (damaged.insert(unit).second && CheckVictimAvailability(*unit)) HitUnit(*unit, killerId);
        }
    }
    RemoveFromBattle();
}

void Landmine::HitTurret(const BaseTurret& turret) const {
    if (const VehicleController* turretOwner = turret.OwnerUnit(); turretOwner && OwnerUnit())
        ShellHitDispatcher::AccumulateDamage(turret.ID(), OwnerID(), DamageTo(*turretOwner), {}, ShellType::Landmine);
}

void Landmine::HitUnit(VehicleController& unit, int killerId) const {
    if (!OwnerUnit()) return;
    const int damage = unit.IsImmuneToDamage() ? 0 : DamageTo(unit);
    if (auto* soldier = unit.FindPart<SoldierDamage>(); soldier && unit.Armor() > damage)
        soldier->OnExplosionHitEvent(Owner());
    ShellHitDispatcher::AccumulateDamage(unit.PlayerId(), killerId == NO_KILLER ? OwnerID() : killerId, damage,
                                         unit.Position(),
                                         Name().contains("Grenade") ? ShellType::Grenade : ShellType::Landmine);
}

/// The unit is within the blast's radius, and its body or its head is not behind cover.
bool Landmine::CheckVictimAvailability(const VehicleController& unit) const {
    const glm::vec3 position = Owner().WorldPosition();
    const auto isInOpen = [&](const glm::vec3& point) {
        return !Physics::Current().Linecast(position + BLAST_HEIGHT * UPWARDS, point, _vehCheckMask, Triggers::Ignore);
    };
    return glm::distance(position, unit.AimPoint()) <= GetCounsumableInfo().radius &&
           (isInOpen(unit.AimPoint()) || isInOpen(unit.CritAimPoint()));
}

void Landmine::ShowExplosion() const {
    const glm::vec3 position = Owner().WorldPosition();
    const VehicleController* owner = OwnerUnit();
    if (auto* sounds = owner ? owner->FindPart<SoldierSounds>() : nullptr) sounds->PlayGrenadeSound(position, *_sounds);
    VFX::PlayEffect(ExplosionEffectPath(), position, glm::identity<glm::quat>());
}

const std::string& Landmine::ExplosionEffectPath() const {
    return SettingsValues::GraphicsLevel() < LEVEL_OF_HIGH_EFFECTS ? _explosionLowEffectPath : _explosionHighEffectPath;
}
