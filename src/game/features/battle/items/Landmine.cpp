/*
 * Takes a mine from its placing to its blast or quiet removal. The owner's client arms it after a
 * delay; from then on contact, a shot or a neighbour's blast leads through ForceExplode to
 * RadiusExplode, which deals the damage and removes the item. Other clients don't arm it and show
 * the explosion from OnDestroyed. The flags behind IsSpent keep a blast from being repeated, or
 * shown after a quiet removal.
 */
#include "game/features/battle/items/Landmine.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/Blast.h"
#include "game/features/battle/items/RecentBlasts.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(Landmine, _blast, _explosionFromAnotherMineDelay, _sounds, _sphereCollider);

namespace {
constexpr glm::vec3 UPWARDS{0, 1, 0};
constexpr float GROUND_RAY_LENGTH = 20;
}  // namespace

void Landmine::OnItemCreated() {
    Dispatcher::Subscribe(EventId::DestroyThisGameObject, On<&Landmine::NetworkDestroy>(this));
    Dispatcher::Subscribe(EventId::DestroyAllConsumableObjects, On<&Landmine::SoftDestroy>(this));
    Dispatcher::Subscribe(EventId::DestroyBotRelatedGameObjects, On<&Landmine::SoftDestroyByBot>(this));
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
    // The ray starts one unit above the item, so that one placed slightly inside the ground still
    // finds the surface; it reaches 19 units below the item.
    const auto ground =
        Physics::Current().Raycast(position + UPWARDS, -UPWARDS, GROUND_RAY_LENGTH, BattleLayers::TerrainLayerMask());
    if (!ground) return;
    // The lift is the height of the origin above the lowest mesh point, measured before the item
    // turns: an origin at 2 and a bottom at 1.9 put it .1 along the normal.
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
    // Contact is also reported while it lasts, so an enemy who already stands there when the mine
    // arms still sets it off.
    if (_activated && IsEnemy(other)) ForceExplode(NO_KILLER);
}

bool Landmine::IsEnemy(const Collider& other) const {
    const VehicleController* owner = OwnerUnit();
    if (const auto* unit = other.Owner().GetAbove<VehicleController>())
        return unit->IsAvailable() && unit != owner && !StaticContainer::IsFriendOfItemOwner(unit, owner);
    const auto* turret = other.Owner().GetAbove<BaseTurret>();
    // Without an owner unit no side can be told, so a turret then doesn't count as an enemy.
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
    // Must be set before the removal, since OnDestroyed reads it to decide whether to show a
    // blast.
    _isTeamWin = true;
    RemoveFromBattle();
}

void Landmine::SoftDestroyByBot(int playerId) {
    if (playerId == OwnerID()) SoftDestroy();
}

void Landmine::OnDestroyed() {
    RecentBlasts::Note(*this);
    if (MayShowEffects() && !IsSpent()) ShowExplosion();
}

// ---- the blast

void Landmine::RadiusExplode(int killerId) {
    // Set before the damage and the removal: neighbours set off by this blast can't trigger it
    // again, and OnDestroyed doesn't show the explosion twice.
    _exploded = true;
    ShowExplosion();
    _blast->Explode(killerId == NO_KILLER ? OwnerID() : killerId);
    RemoveFromBattle();
}

void Landmine::ShowExplosion() const {
    const VehicleController* owner = OwnerUnit();
    if (auto* sounds = owner ? owner->FindPart<SoldierSounds>() : nullptr)
        sounds->PlayGrenadeSound(Owner().WorldPosition(), *_sounds);
    _blast->Show();
}
