#pragma once

#include "engine/Engine.h"

namespace Bots {

class BotDecisionBehaviour;

NAMED_ENUM(BotState, int, None, Agression, Restoration, PositionHold, KeepDistanceState, FreeState, ChasingState,
           BerserkerState, EscapeOutSight, ReloadingState)

/// Chooses where a bot goes. `SetGoalPosition` is called whenever his path has ended; some states also choose a goal
/// when they are created.
class BotAIState {
public:
    explicit BotAIState(BotDecisionBehaviour& owner) : botDecisionBehaviour(owner) {}
    virtual ~BotAIState() = default;
    virtual void SetGoalPosition() = 0;

protected:
    BotDecisionBehaviour& botDecisionBehaviour;
};

/// Goes for a pick-up, else for the target, else anywhere.
class AgressionBotAIState : public BotAIState {
public:
    explicit AgressionBotAIState(BotDecisionBehaviour& owner);
    void SetGoalPosition() final;
};

/// For a bot with little armor. Its goals have the same order.
class RestorationBotAIState final : public AgressionBotAIState {
public:
    using AgressionBotAIState::AgressionBotAIState;
};

class PositionHoldState final : public BotAIState {
public:
    using BotAIState::BotAIState;
    void SetGoalPosition() override {}
};

/// Heads straight for the nearest enemy, seen or not.
class BerserkerState final : public BotAIState {
public:
    using BotAIState::BotAIState;
    void SetGoalPosition() override;
};

class EnemyChasingState final : public BotAIState {
public:
    explicit EnemyChasingState(BotDecisionBehaviour& owner);
    void SetGoalPosition() override;
};

/// Steps out of the target's line of fire.
class EscapeOutSightState final : public BotAIState {
public:
    explicit EscapeOutSightState(BotDecisionBehaviour& owner);
    void SetGoalPosition() override;
};

/// Goes for the nearer of pick-up and target, and roams without either.
class FreeState final : public BotAIState {
public:
    using BotAIState::BotAIState;
    void SetGoalPosition() override;
};

/// Backs away from a target that is too near.
class KeepDistanceState final : public BotAIState {
public:
    explicit KeepDistanceState(BotDecisionBehaviour& owner);
    void SetGoalPosition() override;
};

/// Steps aside if the target faces him, and stands otherwise.
class ReloadingState final : public BotAIState {
public:
    explicit ReloadingState(BotDecisionBehaviour& owner);
    void SetGoalPosition() override;
};

}  // namespace Bots
