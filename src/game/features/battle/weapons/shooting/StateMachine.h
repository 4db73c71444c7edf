#pragma once
#include "engine/Engine.h"

class ShootingController;

NAMED_ENUM(ShootingStates, int, noShoot, manual, automatic)

namespace ShootingStateMachine {

using IStateMachineSlave = ::ShootingController;

/// One mode in which a unit fires.
class State {
public:
    explicit State(IStateMachineSlave& slave) : _slave(slave) {}
    virtual ~State() = default;

    /// The machine leaves this state.
    virtual void BeforeStateChange() = 0;
    /// The machine has entered this state.
    virtual void OnStateChanged() = 0;
    virtual void Update() = 0;

protected:
    IStateMachineSlave& _slave;
};

/// Runs one state at a time, and none at first. It owns no state; `SetState` also takes one that is not in its table.
class StateMachine {
public:
    using States = std::map<ShootingStates, State*>;
    explicit StateMachine(States states) : _states(std::move(states)) {}

    State* CurrentState() const { return _currentState; }
    State* PreviousState() const { return _previousState; }

    void SetState(ShootingStates key);
    void SetState(State* state);
    /// Leaves the current state without calling its `BeforeStateChange`.
    void SetNullState() { _previousState = std::exchange(_currentState, nullptr); }
    void Update() {
        if (_currentState) _currentState->Update();
    }

private:
    States _states;
    State* _previousState = nullptr;
    State* _currentState = nullptr;
};

}  // namespace ShootingStateMachine
