#pragma once

#include "game/features/battle/bots/brain/BotAIState.h"

class VehicleController;

namespace Bots {

class BotAI;
class BotGoals;
class BotPerception;
class BTNode;

/// A bot's decision tree. Its leaves switch him into a goal state, and hold that for half a second.
class BotDecisionBehaviour {
public:
    /// At or below this share of his armor a bot is no longer aggressive.
    static constexpr float CHANGE_STATE_ARMOR_PERCENT = 33.3f;
    /// Between these metres he stands to shoot at a target that looks away.
    static constexpr float MAX_HOLD_POSITION_DISTANCE = 30, MIN_HOLD_POSITION_DISTANCE = 5;
    /// He backs away from a nearer target, and chases one that is further off.
    static constexpr float KEEPING_DISTANCE = 7;

    explicit BotDecisionBehaviour(BotAI& brain);
    BotDecisionBehaviour(const BotDecisionBehaviour&) = delete;

    /// Ticks the tree once.
    void UpdateCondition();
    /// Null until the tree has chosen a state.
    Bots::BotAIState* BotAIState() const { return _botAIState.get(); }
    void ChangeState(std::unique_ptr<Bots::BotAIState> state) { _botAIState = std::move(state); }

    // ---- conditions for the goal states
    bool HaveActualEnemy() const;
    bool HaveActualBonus() const;
    bool TargetIsTryingToShootMe() const;

    // ---- actions of the goal states
    /// False if he has neither.
    bool GoForBonusOrEnemy();
    void GoForBonus();
    void GoForEnemy();
    void DirectGoForEnemy();
    void GoForRandomPosition();
    /// Only from a target that is too near.
    void KeepDistanceToTarget();
    /// Only from a target that faces him.
    void EscapeOutSight();
    void HoldPosition(bool isHeld);

    // ---- each does nothing if he is in that state already
    void SetAgressionState() { Enter<AgressionBotAIState>(BotState::Agression); }
    void SetRestorationState() { Enter<RestorationBotAIState>(BotState::Restoration); }
    void SetPositionHoldState() { Enter<PositionHoldState>(BotState::PositionHold, true); }
    void SetBerserkerState() { Enter<BerserkerState>(BotState::BerserkerState); }
    void SetFreeState() { Enter<FreeState>(BotState::FreeState); }
    void SetChasingState() { Enter<EnemyChasingState>(BotState::ChasingState); }
    void SetKeepDistanceState() { Enter<KeepDistanceState>(BotState::KeepDistanceState); }
    void SetEscapeOfSightState() { Enter<EscapeOutSightState>(BotState::EscapeOutSight); }
    void SetReloadingState() { Enter<ReloadingState>(BotState::ReloadingState, !TargetIsTryingToShootMe()); }

    BotState State = BotState::None;

private:
    template <class GoalState> void Enter(BotState state, bool holdsPosition = false) {
        if (std::exchange(State, state) == state) return;
        HoldPosition(holdsPosition);
        ChangeState(std::make_unique<GoalState>(*this));
    }
    std::shared_ptr<BTNode> BuildTree();

    bool HaveVisibleEnemy() const;
    bool IsReloading() const;
    bool IsSuitableDistanceForHoldPosition() const;
    bool ArmorGreaterThanPercent(float percent) const;
    bool ArmorEqualOrLessThanPercent(float percent) const { return !ArmorGreaterThanPercent(percent); }
    bool ArmorLessThanEnemy() const;
    bool ArmorMoreThanEnemy() const;
    bool RestorationCondition() const;
    bool AgressionCondition() const { return ArmorGreaterThanPercent(CHANGE_STATE_ARMOR_PERCENT); }
    bool KeepDistanceCondition() const;
    bool EnemyChasingCondition() const;
    bool PositionHoldCondition() const;
    bool PathEnded() const;
    bool BerserkerCondition() const;
    bool FreeStateCondition() const { return !HaveActualEnemy(); }

    BotAI& _botAi;
    BotPerception& _perception;
    BotGoals& _goals;
    VehicleController& _controller;  // on the brain's object
    std::shared_ptr<BTNode> _aiBehaviour;
    std::unique_ptr<Bots::BotAIState> _botAIState;
};

}  // namespace Bots
