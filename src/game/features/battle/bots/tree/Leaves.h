#pragma once

#include "game/features/battle/bots/tree/BTNode.h"

namespace Bots {

/// Calls a function, or steps a routine once in each tick.
class BTAction : public BTNode {
public:
    /// Gives the result of its next step, or nothing when it has finished.
    using StepRoutine = std::function<std::optional<BTState>()>;
    using RoutineFactory = std::function<StepRoutine()>;

    BTAction(std::function<void()> call, RoutineFactory factory)
        : _fn(std::move(call)), _routineFactory(std::move(factory)) {}
    BTState Tick() override;

private:
    std::function<void()> _fn;
    RoutineFactory _routineFactory;
    StepRoutine _routine;
};

/// Continues for so many seconds of game time from its first tick.
class Wait : public BTNode {
public:
    explicit Wait(float duration) : _seconds(duration) {}
    BTState Tick() override;
    std::string ToString() const override;

private:
    float _seconds;
    double _future = -1;  // when the wait ends; -1 before it has begun
};

}  // namespace Bots
