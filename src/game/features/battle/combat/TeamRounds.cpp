#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using Target = Dispatcher::EventTargetType;

/// Ends the round of a team battle once a side is wiped out. Every client that has lost a unit checks for that, so the
/// end may be announced several times.
class TeamRounds : public engine::Component {
protected:
    void OnStart() override {
        BattleController::Instance->onRoundCheckDue.Add(engine::On<&TeamRounds::BeginChecking>(this));
        Dispatcher::Subscribe(EventId::MyTankRespawned, engine::On<&TeamRounds::StopChecking>(this));
    }

private:
    static constexpr float CHECK_INTERVAL = 1;
    static constexpr int NO_WINNER = -1;

    struct Side {
        int units = 0;
        bool isAlive = false;
    };

    /// The first check comes after the death has been announced.
    void BeginChecking() {
        StopChecking();
        engine::CallRepeatedly(engine::On<&TeamRounds::AfterCountInTeam>(this), 0, CHECK_INTERVAL);
    }

    void StopChecking() { engine::StopCalling(engine::On<&TeamRounds::AfterCountInTeam>(this)); }

    void AfterCountInTeam() {
        const TankData* own = BattleController::MyData();
        if (!own || BattleController::IsBattleFinished()) return StopChecking();
        Side mine, others;
        int winner = NO_WINNER;
        for (const auto& [playerId, unit] : *BattleController::allVehicles) {
            if (!unit) continue;
            Side& side = unit->TeamId() == own->teamId ? mine : others;
            ++side.units;
            side.isAlive = side.isAlive || unit->IsAlive();
            if (unit->IsAlive()) winner = unit->TeamId();
        }
        if ((mine.isAlive && others.isAlive) || mine.units == 0 || others.units == 0) return;
        StopChecking();
        Dispatcher::Send(EventId::MassRespawn, EventInfo_SimpleEvent(), Target::ToAll);
        Dispatcher::Send(EventId::TeamWin, EventInfo_I(winner), Target::ToAll);
    }
};

COMPONENT(TeamRounds);
