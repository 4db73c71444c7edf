#include "game/features/battle/core/BattleController.h"
#include "game/features/events/Dispatcher.h"

/// The base of a unit's wreck. It sends DeathAnimationDone when the player's own unit is killed.
class CrashableVehicleBase : public engine::Component {
protected:
    void OnWake() override {
        Dispatcher::Subscribe(EventId::TankKilled, engine::On<&CrashableVehicleBase::OnTankKilled>(this));
    }
    virtual void OnTankKilled(const KillEvent& kill) {
        if (kill.victimId == BattleController::MyPlayerId()) Dispatcher::Send(EventId::DeathAnimationDone);
    }
};

/// A soldier leaves no wreck.
class MortalSoldier : public CrashableVehicleBase {};

COMPONENT(CrashableVehicleBase);
COMPONENT(MortalSoldier);
