#pragma once
#include "engine/Engine.h"

namespace ShootingStateMachine {

/// The base of objects that a state machine can control.
class IStateMachineSlave {
protected:
    ~IStateMachineSlave() = default;
};

/// One mode in which the machine controls its slave.
template <class TStateMachineSlave> class State {
public:
    explicit State(TStateMachineSlave& slave) : _slave(slave) {}
    virtual ~State() = default;

    /// The machine leaves this state.
    virtual void BeforeStateChange() = 0;
    /// The machine has entered this state.
    virtual void OnStateChanged() = 0;
    virtual void Update() = 0;

protected:
    TStateMachineSlave& _slave;
};

/// Runs one state at a time, and none at first. It owns no state; `SetState` also takes one that is not in its table.
template <class TState, engine::NamedEnum Key> class StateMachine {
public:
    explicit StateMachine(std::map<Key, TState*> states) : _states(std::move(states)) {}

    TState* CurrentState() const { return _currentState; }
    TState* PreviousState() const { return _previousState; }

    void SetState(Key key) {
        if (const auto found = _states.find(key); found != _states.end()) DoStateChange(*found->second);
        else engine::LogError("trying to set non-existing state: {}", int(key));
    }
    void SetState(TState* state) {
        if (state) DoStateChange(*state);
        else engine::LogError("trying to set non-existing state: ");
    }
    /// Leaves the current state without calling its `BeforeStateChange`.
    void SetNullState() { _previousState = std::exchange(_currentState, nullptr); }
    void Update() {
        if (_currentState) _currentState->Update();
    }

private:
    void DoStateChange(TState& state) {
        if (_currentState) _currentState->BeforeStateChange();
        _previousState = std::exchange(_currentState, &state);
        state.OnStateChanged();
    }

    std::map<Key, TState*> _states;
    TState* _previousState = nullptr;
    TState* _currentState = nullptr;
};

}  // namespace ShootingStateMachine
