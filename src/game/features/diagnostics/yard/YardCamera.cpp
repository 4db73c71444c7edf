/*
 * Turns a camera with the arrow keys in OnFrame and places it in OnLateFrame, so that it follows
 * where the walker ended up after the frame's updates. Aiming starts from the shoulder and the
 * current angles, not from the camera object, so Target and AimPoint do not depend on whether the
 * camera has been placed yet.
 */
#include "game/features/diagnostics/yard/YardCamera.h"

using namespace engine;

COMPONENT(YardCamera, _walker, _obstacles, _targets);

namespace {
constexpr float YAW_SPEED = 120, PITCH_SPEED = 50, STEEPEST_PITCH = 45;
constexpr float HEIGHT = 1.9f, TO_THE_RIGHT = 1, BEHIND = 4.3f, LENS_RADIUS = .35f;
constexpr float RANGE = 200;
}  // namespace

void YardCamera::Turn(float yaw, float pitch) {
    _yaw = Repeat(_yaw + yaw, 360);
    _pitch = Clamp(_pitch + pitch, -STEEPEST_PITCH, STEEPEST_PITCH);
}

void YardCamera::OnFrame() {
    // The difference of the two key states is -1, 0 or 1, so holding both keys cancels out.
    auto turn = [&](Key less, Key more) { return float((_input->IsHeld(more) - _input->IsHeld(less)) * Time().delta); };
    Turn(turn(Key::LeftArrow, Key::RightArrow) * YAW_SPEED, turn(Key::UpArrow, Key::DownArrow) * PITCH_SPEED);
}

void YardCamera::OnLateFrame() {
    // The way leads first sideways to the shoulder and then back, and each leg is checked for
    // obstacles, so a wall beside the walker pulls the camera in as well.
    const glm::vec3 place = FreePlace(Shoulder(), View() * glm::vec3(0, 0, -BEHIND));
    Owner().SetWorldPosition(place);
    if (Owner().WorldRotation() != View()) Owner().SetWorldRotation(View());
}

glm::vec3 YardCamera::Shoulder() const {
    return FreePlace(_walker->WorldPosition() + glm::vec3(0, HEIGHT, 0), View() * glm::vec3(TO_THE_RIGHT, 0, 0));
}

/// The end of `way`, or the point at which an obstacle stops the camera on it.
glm::vec3 YardCamera::FreePlace(const glm::vec3& from, const glm::vec3& way) const {
    const auto hit = _physics->SphereCast(from, LENS_RADIUS, way, glm::length(way), _obstacles, Triggers::Ignore);
    // Stops .01 short of the hit: an obstacle at distance 2 leaves the camera at 1.99. The max
    // keeps a closer hit from pushing it backwards past `from`.
    return from + (hit ? Normalized(way) * std::max(0.f, hit->distance - .01f) : way);
}

std::optional<RaycastHit> YardCamera::Target() const {
    // The camera sits straight behind the shoulder, so this ray runs through the middle of the
    // picture, yet it skips whatever stands between camera and shoulder.
    return _physics->Raycast(Shoulder(), View() * glm::vec3(0, 0, 1), RANGE, _targets, Triggers::Ignore);
}

glm::vec3 YardCamera::AimPoint() const {
    const std::optional<RaycastHit> target = Target();
    return target ? target->point : Shoulder() + View() * glm::vec3(0, 0, RANGE);
}
