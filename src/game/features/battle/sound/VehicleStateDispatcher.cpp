/*
 * Compares a unit's old and new speed and sends an event when the derived engine or rotation state
 * changes. The two Register methods classify the change, and the SetState overloads remember the
 * last state and drop repeats. Init has to come first, because SetState reads the unit's player
 * id.
 */
#include "game/features/battle/sound/VehicleStateDispatcher.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

namespace {
constexpr float STANDSTILL = 1e-6f;

bool Stands(float oldSpeed, float newSpeed) { return std::max(std::abs(oldSpeed), std::abs(newSpeed)) < STANDSTILL; }
/// Whether a speed grows in the positive direction; with both arguments negated, in the negative one.
bool Gains(float oldSpeed, float newSpeed) { return oldSpeed >= 0 && newSpeed > oldSpeed; }
}  // namespace

void VehicleStateDispatcher::Init(VehicleController& unit) {
    _vehicleController = &unit;
    // None makes the first registered state count as new, so it is announced.
    _lastEngineState = EngineState::None;
    _lastRotationState = VehicleRotationState::None;
}

void VehicleStateDispatcher::RegisterMovement(float oldSpeed, float newSpeed, float step) {
    using enum EngineState;
    const bool isSteady = std::abs(newSpeed - oldSpeed) < step;
    if (Stands(oldSpeed, newSpeed)) {
        SetState(Idle);
        if (isSteady) return;
    }
    // With a step of .1, 5 to 5.05 is Movement and 5 to 5.5 is ForwardAcceleration.
    if (Gains(oldSpeed, newSpeed)) SetState(isSteady ? Movement : ForwardAcceleration);
    if (Gains(-oldSpeed, -newSpeed)) SetState(isSteady ? ReverseMovement : BackwardAcceleration);
    if (isSteady) return;
    // Braking is a gain read backwards: 5 to 4 is tested as 4 to 5.
    if (Gains(newSpeed, oldSpeed)) SetState(ForwardBrake);
    if (Gains(-newSpeed, -oldSpeed)) SetState(BackwardBrake);
}

// Slowing, as from 2 to 1, matches none of the cases, so the last state stands.
void VehicleStateDispatcher::RegisterRotation(float oldSpeed, float newSpeed) {
    if (Stands(oldSpeed, newSpeed)) SetState(VehicleRotationState::Idle);
    if (Gains(oldSpeed, newSpeed)) SetState(VehicleRotationState::Right);
    if (Gains(-oldSpeed, -newSpeed)) SetState(VehicleRotationState::Left);
}

void VehicleStateDispatcher::SetState(EngineState state) {
    if (std::exchange(_lastEngineState, state) == state) return;
    Dispatcher::Send(EventId::EngineStateChanged, EventInfo_II(_vehicleController->PlayerId(), int(state)));
}

void VehicleStateDispatcher::SetState(VehicleRotationState state) {
    if (std::exchange(_lastRotationState, state) == state) return;
    Dispatcher::Send(EventId::VehicleRotationStateChanged, EventInfo_II(_vehicleController->PlayerId(), int(state)));
}
