/*
 * Keeps a switch for the whole run and, while it is on, gives the player's own soldier an
 * AutoMode, both at the moment of switching and whenever MainTankAppeared is raised.
 */
#include "game/features/battle/bots/brain/AutoPlay.h"

#include "game/features/battle/bots/brain/AutoMode.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(Bots::AutoPlay);

namespace Bots {

void AutoPlay::SwitchOn() {
    *_isOn = true;
    SteerOwnSoldier();
}

void AutoPlay::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&AutoPlay::OnMainTankAppeared>(this));
}

void AutoPlay::SteerOwnSoldier() {
    const VehicleController* soldier = BattleController::MyVehicle();
    // The soldier may not exist yet, and a second call finds the AutoMode already there and adds
    // nothing.
    if (*_isOn && soldier && !soldier->FindPart<AutoMode>()) soldier->Owner().Add<AutoMode>();
}

}  // namespace Bots
