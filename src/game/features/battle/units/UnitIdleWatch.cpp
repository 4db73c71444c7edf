#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

/// Throws a player out of the battle whose unit has been idle for too long: he leaves by himself, and if his stream has
/// stopped, the master disconnects him. Only time in the fight counts, and none in the tutorial, where no other player
/// needs the place.
class UnitIdleWatch : public UnitPart {
protected:
    void OnFrame() override {
        if (!HasUnit() || platform::Build().isDebug || BattleController::IsBattleFinished()) return;
        if (_client->OfflineMode()) return;
        VehicleController& unit = Unit();
        if (unit.IsBot() || !unit.IsAvailable()) return;
        if (unit.IsMine() && BattleInterfaceSetting::IsArranging()) unit.MarkActivity();
        unit.AddInactivity(float(engine::Time().delta));
        if (unit.InactivityTime() > _gameData->rules.maxInactivityTime) ThrowOut(unit);
    }

private:
    void ThrowOut(VehicleController& unit) {
        unit.MarkActivity();
        if (unit.IsMine()) return BattleController::EndBattle(EndBattleCause::Inactivity);
        const auto owner = unit.NetworkView()->OwningPlayer();
        if (owner && _client->IsMasterClient()) _client->CloseConnection(*owner);
    }

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;
};

COMPONENT(UnitIdleWatch);
