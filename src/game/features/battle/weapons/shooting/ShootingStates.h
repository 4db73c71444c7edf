#pragma once
#include "game/features/battle/weapons/shooting/StateMachine.h"

namespace Shooting {

using ShootingStateMachine::State;

/// The unit never fires.
class NoShootState : public State {
public:
    using State::State;
    void BeforeStateChange() override {}
    void OnStateChanged() override {}
    void Update() override {}
};

/// A state that runs a burst for as long as its trigger is held. Leaving it does not stop the burst.
class TriggerState : public State {
public:
    using State::State;
    void BeforeStateChange() override {}
    void OnStateChanged() override {}

protected:
    void HoldTrigger(bool isHeld);

private:
    bool _buttonPressed = false;
};

/// The fire button is the trigger.
class ManualShootState : public TriggerState {
public:
    using TriggerState::TriggerState;
    void Update() override;
};

/// The unit also fires by itself while a target is under its sight.
class AutomaticShootingState : public TriggerState {
public:
    using TriggerState::TriggerState;
    void Update() override;
};

}  // namespace Shooting
