#pragma once
#include "engine/Engine.h"

class VehicleController;

NAMED_ENUM(EngineState, int, None, Idle, ForwardAcceleration, BackwardAcceleration, Movement, ReverseMovement,
           ForwardBrake, BackwardBrake);
NAMED_ENUM(VehicleRotationState, int, None, Idle, Left, Right);

/// Turns a unit's changes of speed into engine and rotation states, and announces each new state on the battle's bus.
class VehicleStateDispatcher {
public:
    void Init(VehicleController& unit);
    /// A change of less than `step` counts as a steady speed.
    void RegisterMovement(float oldSpeed, float newSpeed, float step);
    void RegisterRotation(float oldSpeed, float newSpeed);

private:
    void SetState(EngineState state);
    void SetState(VehicleRotationState state);

    engine::Ref<VehicleController> _vehicleController;
    EngineState _lastEngineState = EngineState::None;
    VehicleRotationState _lastRotationState = VehicleRotationState::None;
};
