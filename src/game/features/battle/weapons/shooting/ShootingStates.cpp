/*
 * Polls a trigger on each update and turns its changes into Shoot and StopFire calls on the
 * controller.
 */
#include "game/features/battle/weapons/shooting/ShootingStates.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "game/state/project/GameIdentity.h"

namespace Shooting {

// Acts only when the trigger changes, so a button held for 100 updates gives one Shoot, and its
// release one StopFire.
void TriggerState::HoldTrigger(bool isHeld) {
    if (_buttonPressed == isHeld) return;
    _buttonPressed = isHeld;
    if (isHeld) _slave.Shoot();
    else _slave.StopFire();
}

void ManualShootState::Update() {
    HoldTrigger(_slave.FirePrimaryBtn());
    if (GameIdentity::IsGame(GameIdentity::Game::Vantorra) && _slave.PunchBtn()) _slave.Punch();
}

void AutomaticShootingState::Update() {
    HoldTrigger(_slave.CurrentCreature().TargetAimed() || _slave.FirePrimaryBtn());
}

}  // namespace Shooting
