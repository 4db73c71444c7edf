/*
 * Passes the trigger's orders on to the unit's weapon and keeps its copies in step. Shoot and
 * StopFire act only on the owner's client, then announce the burst; on the other clients
 * StartFireHandler and StopFireHandler drive the copy's weapon. Only the start and stop of a burst
 * are announced here, not its single shots.
 */
#include "game/features/battle/weapons/shooting/ShootingController.h"

#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/shells/GunShellInfo.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/DeviceSettings.h"

using engine::On;

COMPONENT(ShootingController);

void ShootingController::OnUnitCreated() {
    _weapon = &Unit().Part<IShootable>();
    Dispatcher::Subscribe(EventId::StartBurstFire, On<&ShootingController::StartFireHandler>(this));
    Dispatcher::Subscribe(EventId::StopBurstFire, On<&ShootingController::StopFireHandler>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&ShootingController::DeathHandler>(this));
    if (Unit().IsMain()) SetShootingMode();
}

void ShootingController::SetShootingMode() {
    _isAutoFire = platform::Device().IsHandheld() && DeviceSettings::AUTO_FIRE.IsOn();
    _shootingStateMachine.SetState(_isAutoFire ? ShootingStates::automatic : ShootingStates::manual);
    GUIControlSpriteGroups::SetActiveSpriteGroups(GUIControlSpriteGroups::PrimaryFireBtnSprites(), !_isAutoFire);
}

void ShootingController::OnFrame() {
    // A button held while he is dead sets the flag, which then stays set after a respawn until the
    // button is released, so an old press does not fire. It is brought up to date before the state
    // machine runs, so that FirePrimaryBtn answers for this frame.
    if (HasUnit()) _needsNewPress = Unit().FirePrimaryBtn() && (_needsNewPress || Unit().IsDead());
    _shootingStateMachine.Update();
}

bool ShootingController::FirePrimaryBtn() const { return !_needsNewPress && Unit().FirePrimaryBtn(); }

bool ShootingController::PunchBtn() const { return Unit().PunchBtn(); }

// ---- on the owner

void ShootingController::Shoot() {
    if (!Unit().IsMine()) return;
    _weapon->FireStart();
    Announce(EventId::StartBurstFire, EventId::SelfStartBurstFire);
}

void ShootingController::StopFire() {
    if (!Unit().IsMine()) return;
    _weapon->FireStop();
    Announce(EventId::StopBurstFire, EventId::SelfStopBurstFire);
}

void ShootingController::Punch() const {
    if (Unit().IsMine()) Dispatcher::Send(EventId::OnPunchActivated, EventInfo_I(Unit().PlayerId()));
}

void ShootingController::Announce(EventOf<EventInfo_II> toOthers, EventOf<EventInfo_II> toSelf) const {
    const EventInfo_II burst(Unit().PlayerId(), int(GunShellInfo::UsualShell().type));
    Dispatcher::Send(toOthers, burst, Dispatcher::EventTargetType::ToOthers);
    Dispatcher::Send(toSelf, burst);
}

void ShootingController::DeathHandler(const KillEvent& kill) {
    // StopFire does nothing on a copy; the owner's announcement is what stops the copies.
    if (kill.victimId == Unit().PlayerId()) StopFire();
}

// ---- on a copy

void ShootingController::StartFireHandler(const BurstEvent& burst) {
    if (IsOrderForThisCopy(burst)) _weapon->FireStart();
}

void ShootingController::StopFireHandler(const BurstEvent& burst) {
    if (IsOrderForThisCopy(burst)) _weapon->FireStop();
}

bool ShootingController::IsOrderForThisCopy(const BurstEvent& burst) const {
    // Each unit's controller subscribes to these events, so the id picks the right one. The owner
    // is left out because Shoot or StopFire has already moved his weapon.
    return burst.playerId == Unit().PlayerId() && !Unit().IsMine();
}
