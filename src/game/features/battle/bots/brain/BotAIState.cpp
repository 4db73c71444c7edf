/*
 * Turns each goal state into calls on the decision behaviour that owns it; the states hold no data
 * of their own beyond that reference. Several choose a goal in their constructor, while the
 * berserker and free states wait for the next call of `SetGoalPosition`.
 */
#include "game/features/battle/bots/brain/BotAIState.h"

#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"

namespace Bots {

// A virtual call in a constructor runs this class's version. That suits the derived restoration
// state too, because the function is final here.
AgressionBotAIState::AgressionBotAIState(BotDecisionBehaviour& owner) : BotAIState(owner) { SetGoalPosition(); }

void AgressionBotAIState::SetGoalPosition() {
    if (botDecisionBehaviour.HaveActualBonus()) botDecisionBehaviour.GoForBonus();
    else if (botDecisionBehaviour.HaveActualEnemy()) botDecisionBehaviour.GoForEnemy();
    else botDecisionBehaviour.GoForRandomPosition();
}

void BerserkerState::SetGoalPosition() { botDecisionBehaviour.DirectGoForEnemy(); }

EnemyChasingState::EnemyChasingState(BotDecisionBehaviour& owner) : BotAIState(owner) { SetGoalPosition(); }

void EnemyChasingState::SetGoalPosition() { botDecisionBehaviour.GoForEnemy(); }

EscapeOutSightState::EscapeOutSightState(BotDecisionBehaviour& owner) : BotAIState(owner) { SetGoalPosition(); }

void EscapeOutSightState::SetGoalPosition() { botDecisionBehaviour.EscapeOutSight(); }

void FreeState::SetGoalPosition() {
    if (!botDecisionBehaviour.GoForBonusOrEnemy()) botDecisionBehaviour.GoForRandomPosition();
}

KeepDistanceState::KeepDistanceState(BotDecisionBehaviour& owner) : BotAIState(owner) { SetGoalPosition(); }

void KeepDistanceState::SetGoalPosition() {
    if (botDecisionBehaviour.HaveActualEnemy()) botDecisionBehaviour.KeepDistanceToTarget();
}

// `Enter` has set the hold mode before it creates the state, which leaves just the sidestep.
ReloadingState::ReloadingState(BotDecisionBehaviour& owner) : BotAIState(owner) { owner.EscapeOutSight(); }

void ReloadingState::SetGoalPosition() {
    // Worked out anew at each path end, since the target may have turned towards him or away.
    botDecisionBehaviour.HoldPosition(!botDecisionBehaviour.TargetIsTryingToShootMe());
    botDecisionBehaviour.EscapeOutSight();
}

}  // namespace Bots
