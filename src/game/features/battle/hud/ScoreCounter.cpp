#include "game/features/battle/hud/ScoreCounter.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"

COMPONENT(ScoreCounter);

void ScoreCounter::OnWake() {
    _instance = this;
    *FriendTeamScore = *EnemyTeamScore = 0;
}

void ScoreCounter::RecalcTeamScore(int teamId, float delta) {
    const VehicleController* own = BattleController::MyVehicle();
    if (!_instance || !own || !BattleController::Instance->IsTeamMode()) return;
    (teamId == own->TeamId() ? *FriendTeamScore : *EnemyTeamScore) += delta;
    _instance->_messageBrokerGlobal->Publish(Novaru::Global::Messages::TeamScoreChangedMessage{});
}
