/*
 * Drives the soldier's body each frame. The held keys go to the model as controls, and the model's
 * root velocity comes back, smoothed, as the body's horizontal speed. The physics keeps the
 * vertical speed while there is ground below. The body then turns with the camera's yaw, and the
 * model aims where the camera does.
 */
#include "game/features/diagnostics/yard/YardWalker.h"

#include "game/features/diagnostics/yard/YardCamera.h"
#include "game/features/diagnostics/yard/YardFigure.h"
#include "game/features/diagnostics/yard/YardScore.h"

using namespace engine;

COMPONENT(YardWalker, _body, _camera, _score, _model);

namespace {
constexpr double VELOCITY_TARGET_UPDATE_RATE = 60;
constexpr float BEGIN_FALL = 1.2f, LADDER_SPEED_SLIP_LIMIT = .8f;
}  // namespace

glm::vec3 YardWalker::AimPoint() const { return _camera->AimPoint(); }

void YardWalker::OnTriggerEnter(Collider& other) {
    if (other.Owner().Tag() == "Trigger") ++_score->puddles;
}

void YardWalker::OnFrame() {
    _model->SetControls(Axes());
    ApplyGravityAndVelocity(GetSmoothedVelocity());
    TurnToCamera();
    _model->AimAt(AimPoint());
}

/// The wanted movement to the right and forward.
glm::vec2 YardWalker::Axes() const {
    // Opposite keys cancel out. W with D gives (1, 1), which is not shortened to length 1.
    return {_input->IsHeld(Key::D) - _input->IsHeld(Key::A), _input->IsHeld(Key::W) - _input->IsHeld(Key::S)};
}

glm::vec3 YardWalker::GetSmoothedVelocity() {
    // The target is read at most 60 times per scaled second, but the smoother moves towards it on
    // each call.
    if (Time().scaled >= _nextVelocityTargetUpdateTime) {
        _targetVelocity = _model->RootVelocity();
        _nextVelocityTargetUpdateTime = Time().scaled + 1 / VELOCITY_TARGET_UPDATE_RATE;
    }
    return _velocitySmoother.Update(_targetVelocity);
}

/// The soldier can be steered only with ground under his centre. While he stands, his height is locked.
void YardWalker::ApplyGravityAndVelocity(const glm::vec3& velocity) {
    const glm::vec3 current = _body->Velocity();
    bool& isHeightLocked = _body->frozen.position.y;
    // The ray starts 1 above the body's position, so ground counts down to 0.2 below it.
    if (!_physics->Raycast(_body->Position() + glm::vec3(0, 1, 0), {0, -1, 0}, BEGIN_FALL)) {
        isHeightLocked = false;
        // A rise of 2 becomes a fall of 2, so he cannot climb without ground.
        return _body->SetVelocity({current.x, -std::abs(current.y), current.z});
    }
    _body->SetVelocity({velocity.x, current.y, velocity.z});
    if (Axes() != glm::vec2(0)) isHeightLocked = false;
    else if (std::abs(current.y) <= LADDER_SPEED_SLIP_LIMIT) isHeightLocked = true;
}

void YardWalker::TurnToCamera() { _body->MoveRotation(FromEuler({0, _yawSmoother.Update(_camera->Yaw()), 0})); }
