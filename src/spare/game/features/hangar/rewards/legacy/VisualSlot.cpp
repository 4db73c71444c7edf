/*
 * Plays a slot machine's animation with a fixed outcome: cherry on the left, watermelon in the
 * centre, bar on the right. OnClick pulls the handle, starts the three drums and schedules the
 * handle's return, while GoToEndPosition turns the drums to the same faces without the long spin.
 */
#include "game/features/hangar/rewards/legacy/VisualSlot.h"

#include "engine/tweens/Tweens.h"
#include "game/common/logging/Log.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(VisualSlot, _handle, _wheelLeft, _wheelRight, _wheelCenter, OnClick, StopWheels, GoToEndPosition,
          ResetProgress);

namespace {
constexpr float HANDLE_ANGLE = 90, HANDLE_SECONDS = 0.5f, END_SECONDS = 2, TEN_TURNS = 3600;
constexpr float CHERRY = VisualSlot::SLOTS_POSITION[1].first, BAR = VisualSlot::SLOTS_POSITION[2].first,
                WATERMELON = VisualSlot::SLOTS_POSITION[3].first;

// Starting from zero makes the relative turn end exactly on the face: ten turns and 40 degrees,
// 3640 in all, stop at the cherry.
Tween SpinTo(SceneObject& wheel, float face, float seconds) {
    wheel.SetAngles({0, 0, 0});
    return tweens::Spin(wheel, {TEN_TURNS + face, 0, 0}, seconds).SetRelative();
}

/// Turns by the numeric difference between the face's angle and the current one, normalized to 0..360, and not along
/// the shortest arc.
void TurnTo(SceneObject& wheel, float face) {
    const glm::vec3 up = wheel.Rotation() * glm::vec3(0, 1, 0);
    const float present = glm::mod(glm::degrees(std::atan2(up.z, up.y)), 360.f);
    // From 350 degrees to the face at 40 this turns back by 310, not forward by 50.
    tweens::Spin(wheel, {face - present, 0, 0}, END_SECONDS).SetRelative();
}
}  // namespace

void VisualSlot::OnClick() {
    if (_inProcces) return;
    Log::Error("Клик прошёл");
    tweens::Turn(*_handle, {HANDLE_ANGLE, 0, 0}, HANDLE_SECONDS);
    _inProcces = true;
    RotateWheels();
    CallLater(On<&VisualSlot::ReverseHandle>(this), HANDLE_SECONDS);
}

void VisualSlot::ReverseHandle() { tweens::Turn(*_handle, {0, 0, 0}, HANDLE_SECONDS); }

void VisualSlot::RotateWheels() {
    const glm::quat rotation = _wheelLeft->Rotation();
    Log::Error(fmt::format("({:.5f}, {:.5f}, {:.5f}, {:.5f})", rotation.x, rotation.y, rotation.z, rotation.w));
    StopWheels();
    // The growing times make the drums stop one after another: left, right, then centre.
    _left = SpinTo(*_wheelLeft, CHERRY, 7);
    _right = SpinTo(*_wheelRight, BAR, 8);
    _center = SpinTo(*_wheelCenter, WATERMELON, 9);
    _inProcces = false;
}

void VisualSlot::StopWheels() {
    _left.Stop();
    _right.Complete();
    _center.Complete();
}

void VisualSlot::GoToEndPosition() {
    TurnTo(*_wheelLeft, CHERRY);
    TurnTo(*_wheelRight, BAR);
    TurnTo(*_wheelCenter, WATERMELON);
}
