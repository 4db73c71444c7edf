/*
 * Decides what a bot does next, by means of a behaviour tree whose conditions read perception,
 * armor and the state of his weapon. Each tick of `UpdateCondition` may run a setter, which
 * replaces the current goal state. That state calls back into the `GoFor...`, distance and escape
 * actions here. These let `BotGoals` choose a point, and several then have the brain update the
 * path.
 */
#include "game/features/battle/bots/brain/BotDecisionBehaviour.h"

#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/tree/BehaviourTree.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/state/project/GameIdentity.h"

namespace Bots {

using Game = GameIdentity::Game;

namespace {
constexpr float STATE_SECONDS = .5f;
}

// The tree is built last because its nodes bind `this` and the references above. It must not be
// ticked after this object is gone.
BotDecisionBehaviour::BotDecisionBehaviour(BotAI& brain)
    : _botAi(brain),
      _perception(brain.Perception()),
      _goals(brain.Goals()),
      _controller(brain.SlaveController()),
      _aiBehaviour(BuildTree()) {}

/// The steps of a branch are no alternatives: each one whose condition holds sets its state in turn.
std::shared_ptr<BTNode> BotDecisionBehaviour::BuildTree() {
    using Self = BotDecisionBehaviour;
    namespace tree = BehaviourTree;
    const auto call = [this](auto setter) { return tree::Call(std::bind_front(setter, this)); };
    const auto when = [this](auto condition) { return tree::If(std::bind_front(condition, this)); };
    // The wait follows the setter inside the same branch, so a state that was just set lasts for
    // that time before the next step can replace it.
    const auto setWhen = [&](auto condition, auto setter) {
        return when(condition)->OpenBranch({call(setter), tree::Wait(STATE_SECONDS)});
    };

    // Order matters, as a later match replaces an earlier one. Take a visible enemy at 6 m, a path
    // still under way and armor of 50 percent: the bot keeps his distance for half a second, then
    // turns aggressive because 50 exceeds 33.3. After that the comparison with the enemy's armor
    // may send him into restoration.
    return tree::Root()->OpenBranch({
        tree::While([this] { return BerserkerCondition(); })
            ->OpenBranch({
                // While the loop runs, he switches between heading straight for the nearest enemy
                // and, if his target is more than 7 m off, chasing that one.
                call(&Self::SetBerserkerState),
                tree::Wait(STATE_SECONDS),
                setWhen(&Self::EnemyChasingCondition, &Self::SetChasingState),
            }),
        when(&Self::HaveVisibleEnemy)
            ->OpenBranch({
                setWhen(&Self::IsReloading, &Self::SetReloadingState),
                setWhen(&Self::KeepDistanceCondition, &Self::SetKeepDistanceState),
                setWhen(&Self::PositionHoldCondition, &Self::SetPositionHoldState),
                setWhen(&Self::AgressionCondition, &Self::SetAgressionState),
                setWhen(&Self::RestorationCondition, &Self::SetRestorationState),
            }),
        when(&Self::HaveActualEnemy)
            ->OpenBranch({
                setWhen(&Self::ArmorLessThanEnemy, &Self::SetRestorationState),
                setWhen(&Self::ArmorMoreThanEnemy, &Self::SetAgressionState),
            }),
        setWhen(&Self::FreeStateCondition, &Self::SetFreeState),
        setWhen(&Self::PositionHoldCondition, &Self::SetPositionHoldState),
    });
}

void BotDecisionBehaviour::UpdateCondition() { _aiBehaviour->Tick(); }

// ---- conditions

bool BotDecisionBehaviour::HaveActualEnemy() const { return _perception.Target() != nullptr; }

bool BotDecisionBehaviour::HaveVisibleEnemy() const { return HaveActualEnemy() && _perception.IsTargetVisible(); }

bool BotDecisionBehaviour::HaveActualBonus() const { return _perception.CheckBonusItemExists() != nullptr; }

bool BotDecisionBehaviour::IsReloading() const { return _botAi.IsReloading(); }

bool BotDecisionBehaviour::TargetIsTryingToShootMe() const { return _perception.TargetIsTryShootingOnMe(); }

bool BotDecisionBehaviour::IsSuitableDistanceForHoldPosition() const {
    // Both limits are excluded: 5 m and 30 m do not count as suitable.
    return _perception.TargetDistance > MIN_HOLD_POSITION_DISTANCE &&
           _perception.TargetDistance < MAX_HOLD_POSITION_DISTANCE;
}

bool BotDecisionBehaviour::ArmorGreaterThanPercent(float percent) const {
    // Strictly greater: 30 of 90 armor is 33.33 percent and passes a limit of 33.3, while 29 of 90
    // is 32.2 and fails. The casts keep the division fractional.
    return percent < float(_controller.Armor()) / float(_controller.MaxArmor()) * 100;
}

bool BotDecisionBehaviour::ArmorLessThanEnemy() const {
    // With equal armor neither this nor `ArmorMoreThanEnemy` holds, so the current state stays.
    return HaveActualEnemy() && _controller.Armor() < _perception.Target()->Armor();
}

bool BotDecisionBehaviour::ArmorMoreThanEnemy() const {
    return HaveActualEnemy() && _controller.Armor() > _perception.Target()->Armor();
}

bool BotDecisionBehaviour::RestorationCondition() const {
    return ArmorEqualOrLessThanPercent(CHANGE_STATE_ARMOR_PERCENT) && ArmorLessThanEnemy() && HaveActualBonus();
}

bool BotDecisionBehaviour::KeepDistanceCondition() const {
    // At exactly `KEEPING_DISTANCE` the bot neither backs away nor chases, since both tests are
    // strict.
    return HaveVisibleEnemy() && _perception.TargetDistance < KEEPING_DISTANCE;
}

bool BotDecisionBehaviour::EnemyChasingCondition() const {
    return HaveActualEnemy() && _perception.TargetDistance > KEEPING_DISTANCE;
}

bool BotDecisionBehaviour::PositionHoldCondition() const {
    const bool canShootUnseen = !IsReloading() && HaveVisibleEnemy() && IsSuitableDistanceForHoldPosition() &&
                                !_perception.TargetIsLookingOnMe();
    // An ended path is enough by itself, with or without an enemy. The hold state chooses no goal,
    // so he stays until another branch changes his state.
    return canShootUnseen || PathEnded();
}

bool BotDecisionBehaviour::PathEnded() const { return _botAi.CheckIfPathEnded(); }

/// Once all players are dead, the bots hurry to end the round.
bool BotDecisionBehaviour::BerserkerCondition() const {
    // The instance is tested before it is asked about the players, so without a dispatcher the
    // answer is false.
    return !GameIdentity::IsGame(Game::Vantorra) && BattleController::Instance->IsTeamMode() &&
           BotDispatcher::Instance && BotDispatcher::Instance->PlayersIsDead();
}

// ---- goals

bool BotDecisionBehaviour::GoForBonusOrEnemy() {
    const BonusItem* bonus = _perception.CheckBonusItemExists();
    const VehicleController* target = _perception.Target();
    if (!bonus && !target) return false;
    const auto distanceTo = [&](const engine::SceneObject& object) {
        return glm::distance(_controller.Body()->WorldPosition(), object.WorldPosition());
    };
    // A pick-up at 12 m beats a target at 15 m; at equal distances the enemy wins. The test for a
    // missing target has to come first, because the comparison reads its body.
    if (bonus && (!target || distanceTo(bonus->Owner()) < distanceTo(*target->Body()))) GoForBonus();
    else GoForEnemy();
    return true;
}

void BotDecisionBehaviour::GoForBonus() {
    if (!_goals.GetBonusPosition(false)) GoForRandomPosition();
}

void BotDecisionBehaviour::GoForEnemy() {
    _goals.FindBotDestinationCloseToTarget();
    _botAi.UpdatePath();
}

void BotDecisionBehaviour::DirectGoForEnemy() {
    _goals.DirectDestinationToTargetPosition();
    _botAi.UpdatePath();
}

void BotDecisionBehaviour::GoForRandomPosition() {
    // The zero vector stands for no remembered death. The memory is cleared once the bot has come
    // near the spot, and later calls fall through to the other choices.
    if (_goals.LastDeathOfAllyPosition != glm::vec3(0)) _goals.GoToLastDeathOfAlly();
    else if (GameIdentity::IsGame(Game::Marrowgate) && BattleController::Instance->IsTeamMode()) _goals.FindEnemyTeam();
    else _goals.FindDestinationWithoutTarget();
}

void BotDecisionBehaviour::KeepDistanceToTarget() {
    // The state calls this again at each path end, when the target may already be far enough away.
    // The goal and path then stay as they are.
    if (_perception.TargetDistance >= KEEPING_DISTANCE) return;
    _goals.CreateKeepDistancePath();
    _botAi.UpdatePath();
}

void BotDecisionBehaviour::EscapeOutSight() {
    // If the target does not face him far enough ahead, nothing changes, and he keeps his present
    // goal.
    if (!TargetIsTryingToShootMe()) return;
    _goals.EscapeOutSight();
    _botAi.UpdatePath();
}

void BotDecisionBehaviour::HoldPosition(bool isHeld) { _botAi.SetShootingMode(isHeld); }

}  // namespace Bots
