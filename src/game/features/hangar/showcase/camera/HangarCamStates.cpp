/*
 * Moves the hangar camera frame by frame through a wrapper object that carries it. A flight fixes
 * its speeds in OnStateChange, from the distances at that moment, and its Move applies them,
 * scaled by the frame's time, until the tolerance is met. An approach ends in showingModuleState,
 * a return in the idle state that BecomeIdle picks. The idle states leave the camera alone and
 * turn the item instead, at a speed kept by the controller.
 */
#include "game/features/hangar/showcase/camera/HangarCamStates.h"

#include "game/features/hangar/leaderboards/pages/ScoresPage.h"
#include "game/features/hangar/showcase/camera/HangarCameraController.h"
#include "game/features/hangar/terms/AcceptBox.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace engine;
using Novaru::MessageBox::MessageBox;

void HangarCamIdleState::Move() {
    // Easing comes first, so that a swipe read in this frame replaces the eased speed and turns
    // the item undiminished. Scrolling scores or an open accept box stop the turning, while a
    // message box only blocks swipes.
    _hangarCamWrapper.EaseSpeed();
    if (ScoresPage::IsScrolling() || AcceptBox::IsShown()) return;
    if (!MessageBox::IsShown()) _hangarCamWrapper.ReadSwipe();
    _hangarCamWrapper.TurnItem();
}

void HangarCamIdleWithoutControlState::Move() {
    _hangarCamWrapper.TurnItem();
    _hangarCamWrapper.EaseSpeed();
}

void HangarCamModuleApproachingState::OnStateChange() {
    const SceneObject& wrapper = _hangarCamWrapper.Owner();
    const Limits& limits = _hangarCamWrapper.ApproachLimits();
    _wrapperTargetRotation = LookRotation(camLookPoint.lookPoint->Forward());
    _pivot = camLookPoint.pivot->WorldPosition();
    // The camera's position is relative to the wrapper: a pivot with its own z at 3 puts the
    // camera at -3.
    _camTargetZ = -camLookPoint.pivot->Position().z;

    const float angle = Angle(wrapper.WorldRotation(), camLookPoint.lookPoint->WorldRotation());
    const float distance = glm::distance(wrapper.WorldPosition(), _pivot);
    // The slower of way and turn sets the time, held between the two limits. With the defaults, a
    // distance of 2 and an angle of 90 need 0.4 and 2.25 s, so everything takes 2.25 s. An angle
    // of 180 would need 4.5 s; it is cut to 3 s and turns at 60 degrees a second. The minimum also
    // keeps the divisor above zero.
    const float needed = std::max(distance / limits.maxDistanceDelta, angle / limits.maxDegreesDelta);
    const float timeToApproach = std::max(std::min(needed, limits.maxCamApproachTime), limits.minCamApproachTime);
    _curDegreesDelta = angle / timeToApproach;
    _wrapperMaxDistDelta = distance / timeToApproach;
    _camMaxDistDeltaZ = std::abs(_hangarCamWrapper.Cam().Position().z - _camTargetZ) / timeToApproach;
}

void HangarCamModuleApproachingState::Move() {
    const auto seconds = float(Time().delta);
    // All three must run in each frame; joined by && the first unfinished one would hold up the
    // rest.
    const std::array arrivals{TurnWrapper(seconds), MoveWrapper(seconds), MoveCamera(seconds)};
    if (std::ranges::all_of(arrivals, std::identity()))
        _hangarCamWrapper.SetState(_hangarCamWrapper.showingModuleState);
}

bool HangarCamModuleApproachingState::TurnWrapper(float seconds) const {
    SceneObject& wrapper = _hangarCamWrapper.Owner();
    if (Angle(wrapper.WorldRotation(), _wrapperTargetRotation) <
        _hangarCamWrapper.ApproachLimits().approximationTolerance)
        return true;
    wrapper.SetWorldRotation(
        RotateTowards(wrapper.WorldRotation(), _wrapperTargetRotation, _curDegreesDelta * seconds));
    return false;
}

bool HangarCamModuleApproachingState::MoveWrapper(float seconds) const {
    SceneObject& wrapper = _hangarCamWrapper.Owner();
    const glm::vec3 way = _pivot - wrapper.WorldPosition();
    // The tolerance is held against the squared distance here: at .01 the wrapper has arrived once
    // it is within .1.
    if (glm::dot(way, way) < _hangarCamWrapper.ApproachLimits().approximationTolerance) return true;
    wrapper.SetWorldPosition(MoveTowards(wrapper.WorldPosition(), _pivot, _wrapperMaxDistDelta * seconds));
    return false;
}

bool HangarCamModuleApproachingState::MoveCamera(float seconds) const {
    SceneObject& cam = _hangarCamWrapper.Cam();
    const glm::vec3 place = cam.Position();
    if (std::abs(place.z - _camTargetZ) < _hangarCamWrapper.ApproachLimits().approximationTolerance) return true;
    cam.SetPosition({place.x, place.y, MoveTowards(place.z, _camTargetZ, _camMaxDistDeltaZ * seconds)});
    return false;
}

void HangarCamMovingBackState::OnStateChange() {
    const SceneObject& wrapper = _hangarCamWrapper.Owner();
    const float seconds = _hangarCamWrapper.ApproachLimits().backToOrbitApproachTime;
    // From here on CanChangeState refuses every other state, until Move has found both parts
    // finished.
    _isMovedBackToOrbit = _isDefaultUpDirectionSet = false;
    _camWrapperMaxDistanceDelta = glm::distance(wrapper.WorldPosition(), defCamWrapperPosition) / seconds;
    _camMaxDistanceDelta = std::abs(camInitialZ - _hangarCamWrapper.Cam().Position().z) / seconds;
    // Rounding can push y just past 1, where acos gives NaN; the clamp prevents that.
    _camToDefaultUpDeltaAngles = glm::degrees(std::acos(Clamp(wrapper.Up().y, -1, 1))) / seconds;
}

void HangarCamMovingBackState::Move() {
    const auto seconds = float(Time().delta);
    _isMovedBackToOrbit = MoveToOrbit(seconds);
    _isDefaultUpDirectionSet = Straighten(seconds);
    if (CanChangeState()) _hangarCamWrapper.BecomeIdle();
}

bool HangarCamMovingBackState::MoveToOrbit(float seconds) const {
    SceneObject &wrapper = _hangarCamWrapper.Owner(), &cam = _hangarCamWrapper.Cam();
    const glm::vec3 place = cam.Position();
    cam.SetPosition({place.x, place.y, MoveTowards(place.z, camInitialZ, _camMaxDistanceDelta * seconds)});
    wrapper.SetWorldPosition(
        MoveTowards(wrapper.WorldPosition(), defCamWrapperPosition, _camWrapperMaxDistanceDelta * seconds));
    // The larger of the two remaining distances counts, measured after this frame's step.
    const float left = std::max(std::abs(cam.Position().z - camInitialZ),
                                glm::distance(wrapper.WorldPosition(), defCamWrapperPosition));
    return left < _hangarCamWrapper.ApproachLimits().approximationTolerance;
}

bool HangarCamMovingBackState::Straighten(float seconds) const {
    SceneObject& wrapper = _hangarCamWrapper.Owner();
    glm::vec3 angles = ToEuler(wrapper.WorldRotation());
    // DeltaAngle makes the roll signed, so 350 degrees goes from -10 up to 0 instead of back
    // through 180.
    angles.z = MoveTowards(DeltaAngle(0, angles.z), 0.f, _camToDefaultUpDeltaAngles * seconds);
    wrapper.SetWorldRotation(FromEuler(angles));
    return std::abs(angles.z) < _hangarCamWrapper.ApproachLimits().approximationTolerance;
}
