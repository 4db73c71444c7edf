/*
 * Takes a soldier through death and respawn. Death makes him passive and starts Fade, which leaves
 * the body lying for a while and then takes him out of play. Respawn puts him at his new place,
 * announces it and resets his weapon and animator; at the end of the frame Show lets him move and
 * appear. TankRespawned comes back to OnTankRespawned, which ends a fade still under way. The rest
 * respawns everybody together, and brings state up to date when players join.
 */
#include "game/features/battle/units/soldier/SoldierLife.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/units/soldier/SoldierClone.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "realtime/Client.h"

using namespace engine;
using StatisticKey = VehicleController::StatisticKey;

COMPONENT(SoldierLife, _beforeFadeTime);
REMOTE_CALLS(SoldierLife, Death);

namespace {
constexpr float MASS_RESPAWN_DELAY = 3, JOIN_DELAY = 1;
/// The ray that seeks the ground under a respawned soldier.
constexpr float OUTLINE_RAY_HEIGHT = 3, OUTLINE_RAY_LENGTH = 20;
}  // namespace

void SoldierLife::OnUnitCreated() {
    Dispatcher::Subscribe(EventId::MassRespawn, On<&SoldierLife::ForceRespawn>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&SoldierLife::TankJoinedBattleHandler>(this));
    Dispatcher::Subscribe(EventId::TankRespawned, On<&SoldierLife::OnTankRespawned>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&SoldierLife::OnMainTankAppeared>(this));
}

// ---- respawn

void SoldierLife::Respawn(const glm::vec3& position, const glm::quat& rotation, bool restoreLife, bool isFirstTime) {
    // In team mode a second respawn is ignored until ClearRecentlyRespawned has lifted the flag.
    if (_recentlyRespawned && BattleController::Instance->IsTeamMode()) return;
    SoldierController& soldier = Soldier();
    if (soldier.IsMain()) _battleServer->ReL();
    if (restoreLife) soldier.SetArmor(soldier.MaxArmor());
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(soldier.PlayerId(), soldier.Armor()));
    // Undoes what Fade did at his death; a new soldier has nothing to undo. He stays invisible
    // until Show.
    if (!isFirstTime) {
        soldier.SetIsAvailableWithoutVisible(true);
        soldier.Animator().OnForceResp();
    }
    // Moved before the announcement, so that those who hear of the respawn find him at the new
    // place.
    PutAt(position, rotation);
    AnnounceRespawn();

    soldier.EndThrow();
    soldier.SetIsAiming(true);
    soldier.PermitFire();  // he may have died during a reload or a strike
    soldier.Animator().SetThrow(false);
    soldier.Animator().ClearFlagsAnimator();
    soldier.ResetAccelerations();
    _recentlyRespawned = true;
    // A timer left from an earlier respawn would lift the flag too soon for this one.
    _recentRoutine.Stop();
    _recentRoutine = ClearRecentlyRespawned();
    Show();
    soldier.Tell(&UnitPart::OnRespawned, isFirstTime);
}

void SoldierLife::PutAt(const glm::vec3& position, const glm::quat& rotation) {
    SoldierController& soldier = Soldier();
    Owner().SetWorldPosition(position);
    Owner().SetWorldRotation(rotation);
    soldier.Body()->SetPosition({});
    if (soldier.IsMain()) soldier.EnableRigidbody(true);
    // Drops the speed he had before, which would otherwise carry him away from the new place.
    if (soldier.IsSteeredByPlayer()) soldier.Rb()->SetVelocity({});
    // A copy can be hit again once it is shown.
    soldier.PhysicalBody().SetSolid(soldier.IsMine());
}

void SoldierLife::AnnounceRespawn() {
    VehicleController& unit = Unit();
    const EventInfo_I me(unit.PlayerId());
    Dispatcher::Send(EventId::TankRespawned, me);
    // Hidden until Show, so that he is not seen before the respawn is complete.
    unit.SetIsVisible(false);
    if (unit.IsMain()) Dispatcher::Send(EventId::MyTankRespawned);
    else if (!unit.IsMainsFriend()) Dispatcher::Send(EventId::HideEnemy, me);
    if (unit.IsMine()) unit.SetCustomProperties(StatisticKey::Health, unit.Armor());
}

Routine SoldierLife::Show() {
    co_await EndOfFrame();
    Unit().SetIsCanMove(true);
    if (Unit().IsMine()) Unit().SetIsVisible(true);
    else Soldier().Clone().AfterRespawnClone();
}

Routine SoldierLife::ClearRecentlyRespawned() {
    co_await Seconds(RECENTLY_RESPAWNED_TIME_TEAM);
    _recentlyRespawned = false;
    _recentRoutine = {};
    CheckForOutline();
}

/// A living soldier without ground under him is put back.
void SoldierLife::CheckForOutline() {
    // The ray starts 3 m above him and is 20 m long, so it finds ground down to 17 m below him,
    // and also ground that he has sunk into slightly.
    const glm::vec3 origin = Unit().Position() + glm::vec3(0, OUTLINE_RAY_HEIGHT, 0);
    if (Unit().IsAlive() &&
        !Physics::Current().Raycast(origin, {0, -1, 0}, OUTLINE_RAY_LENGTH, BattleLayers::TerrainLayerMask()))
        Unit().MakeRespawn(true, false, false);
}

void SoldierLife::ForceRespawn() {
    // The exchange returns the old value, so only the first event starts the routine; others are
    // ignored until it lowers the flag.
    if (!std::exchange(_readyForRespawn, true)) RespawnWithAll();
}

Routine SoldierLife::RespawnWithAll() {
    co_await Seconds(MASS_RESPAWN_DELAY);
    // Each client has one main soldier, so it sends this once and not for each soldier it shows.
    if (Unit().IsMain())
        Dispatcher::Send(EventId::DestroyAllConsumableObjects, EventInfo_SimpleEvent(),
                         Dispatcher::EventTargetType::ToAll);
    _readyForRespawn = false;
    Unit().MakeRespawn(true, true, false);
}

void SoldierLife::OnTankRespawned(int playerId) {
    SoldierController& soldier = Soldier();
    if (soldier.Bumper()) soldier.Bumper()->SetEnabled(true);
    if (playerId != soldier.PlayerId()) return;
    // Otherwise the rest of Fade would make the respawned soldier unavailable. The death pose,
    // which Fade would have ended, is ended here instead.
    _fadeRoutine.Stop();
    soldier.Animator().SetDeath(false);
}

// ---- death

void SoldierLife::Death(int) {
    if (!HasUnit()) return;
    SoldierController& soldier = Soldier();
    // A repeated call during the fade neither plays the sound again nor restarts the wait, but the
    // steps below run again.
    if (!_fadeRoutine.IsRunning()) {
        soldier.Sounds().PlayDeath();
        _fadeRoutine = Fade();
    }
    soldier.Animator().turn = soldier.Animator().turnAround = false;
    soldier.SetIsAiming(false);
    soldier.EnableRigidbody(false);
    soldier.PhysicalBody().SetSolid(false);
    if (soldier.Bumper()) soldier.Bumper()->SetEnabled(false);
    soldier.Tell(&UnitPart::OnDied);
}

Routine SoldierLife::Fade() {
    SoldierController& soldier = Soldier();
    Dispatcher::Send(EventId::HideEnemy, EventInfo_I(soldier.PlayerId()));
    // This also stops MoveClone, so a copy's body stays where it fell.
    soldier.SetIsCanMove(false);
    soldier.Animator().SetDeath(true);
    soldier.Animator().SetControls({});
    co_await Seconds(_beforeFadeTime);
    soldier.SetIsAvailable(false);
    // The pose ends only after he is unavailable, so that the body does not get up while still in
    // play.
    soldier.Animator().SetDeath(false);
}

void SoldierLife::CheckForDead() {
    // Someone already dead goes at once, without the wait in Fade.
    if (Unit().IsDead()) Unit().SetIsAvailable(false);
}

// ---- other players join

void SoldierLife::OnMainTankAppeared() {
    CheckForDead();
    Soldier().Animator().SetDeath(false);
}

void SoldierLife::TankJoinedBattleHandler(int playerId) {
    if (playerId == Unit().PlayerId()) CheckForDeadLater();
    // The master client does this for its own units whoever has joined, not only for the newcomer.
    if (_client->IsMasterClient() && Unit().IsMine()) PublishHealthLater();
}

Routine SoldierLife::CheckForDeadLater() {
    co_await Seconds(JOIN_DELAY);
    CheckForDead();
}

Routine SoldierLife::PublishHealthLater() {
    co_await Seconds(JOIN_DELAY);
    // Checked after the wait, since the room may have been left meanwhile; the armor is read now
    // too, so a hit during the wait is included.
    if (const auto room = _client->CurrentRoom(); room && _client->IsConnectedAndReady())
        room->SetCustomProperties({{Unit().GetStringKey(StatisticKey::Health), Unit().Armor()}});
}
