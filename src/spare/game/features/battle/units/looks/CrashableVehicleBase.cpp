#include "game/features/battle/units/looks/CrashableVehicleBase.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(CrashableVehicleBase);
COMPONENT(MortalSoldier);

void CrashableVehicleBase::OnWake() {
    Dispatcher::Subscribe(EventId::TankKilled, engine::On<&CrashableVehicleBase::OnTankKilled>(this));
}

void CrashableVehicleBase::OnTankKilled(const KillEvent& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) Dispatcher::Send(EventId::DeathAnimationDone);
}
