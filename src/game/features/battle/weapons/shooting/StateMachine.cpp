/*
 * Moves the machine from one state to another, by key or by pointer; a failed lookup logs an error
 * and keeps the current state.
 */
#include "game/features/battle/weapons/shooting/StateMachine.h"

namespace ShootingStateMachine {

void StateMachine::SetState(ShootingStates key) {
    if (const auto found = _states.find(key); found != _states.end()) SetState(found->second);
    else engine::LogError("trying to set non-existing state: {}", int(key));
}

void StateMachine::SetState(State* state) {
    if (!state) return engine::LogError("trying to set non-existing state: ");
    if (_currentState) _currentState->BeforeStateChange();
    // The pointers move before the call below, so OnStateChanged already finds its own state
    // current.
    _previousState = std::exchange(_currentState, state);
    state->OnStateChanged();
}

}  // namespace ShootingStateMachine
