/*
 * Turns the camera object by yaw and pitch, and moves the crane through strategies that act once,
 * on taking over. Burst events only set a flag, which the next turn reads to choose between the
 * raised and the lowered crane. The zoom is entered by a turn too, but left as soon as its event
 * comes.
 */
#include "game/features/battle/camera/vantorra/HumanCameraVTA.h"

#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/camera/vantorra/HumanCameraMovementSettings.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"

using namespace engine;

COMPONENT(HumanCameraMovementSettings, highPosition, lowPosition, zoomedPosition, idleFov, fireFov, zoomedFov,
          idleTransitionTime, fireTransitionTime);
COMPONENT(HumanCameraVTA);

void HumanCameraVTA::LaunchAwakeSequence(HumanCamera& tuning) {
    const Template settings("Vantorra/CameraSettings/HumanCameraMovementSettings");
    // The settings must be in place before the events are subscribed, since the end of a zoom runs
    // a strategy that reads them.
    _humanCameraMovementSettings = settings.CopyTo(Owner()).Get<HumanCameraMovementSettings>();
    HumanCameraOf::LaunchAwakeSequence(tuning);
    Dispatcher::Subscribe(EventId::SelfStartBurstFire, On<&HumanCameraVTA::FireStarted>(this));
    Dispatcher::Subscribe(EventId::SelfStopBurstFire, On<&HumanCameraVTA::FireStopped>(this));
    Dispatcher::Subscribe(EventId::ZoomStateChanged, On<&HumanCameraVTA::ZoomChanged>(this));
}

void HumanCameraVTA::OnMainTankAppeared() {
    HumanCameraOf::OnMainTankAppeared();
    FaceLikeMyVehicle();
}

void HumanCameraVTA::MyTankRespawned() {
    HumanCameraOf::MyTankRespawned();
    FaceLikeMyVehicle();
}

void HumanCameraVTA::FaceLikeMyVehicle() const {
    // Takes over the yaw alone and levels the view; without a vehicle the view stays as it is.
    if (_myVehicle) Owner().SetAngles({0, _myVehicle->Owner().Angles().y, 0});
}

void HumanCameraVTA::Turn(float yaw, float pitch) {
    const glm::vec3 angles = ToEuler(Owner().WorldRotation());
    Owner().SetWorldRotation(FromEuler({AddPitch(angles.x, pitch), angles.y + yaw, 0}));
    MoveCraneHorizontaly();
}

void HumanCameraVTA::CommonZoomMotion() {
    if (!_vehicleInView) return;
    // No smoothing here, unlike in CommonMotion, so the zoomed view keeps exactly to the unit.
    Owner().SetWorldPosition(_vehicleInView->CameraEndPoint()->WorldPosition() + DISPLACE_VEHICLE_ANCHOR);
    RotateCamera(_tuning->zoomSensitivityQualifier);
}

void HumanCameraVTA::MoveCraneHorizontaly() {
    if (IsZoomed()) {
        // Entering the zoom zeroes the lens's place, so it is saved just before, and not again on
        // later turns of the same zoom.
        if (!_cameraContext.CheckCurrentStrategy(_zoomStrategy))
            _saveCameralocalPositionBetweenZoom = CamTransform().Position();
        return ToggleCameraStrategy(_zoomStrategy);
    }
    // The crane goes down only if the profile's checkbox is set as well; otherwise a burst leaves
    // it raised.
    if (_fireOngoing && _profileInfo->camToTankDistanceCheckbox) ToggleCameraStrategy(_fireStrategy);
    else ToggleCameraStrategy(_idleStrategy);
}

void HumanCameraVTA::ToggleCameraStrategy(IHumanCameraStrategy& strategy) {
    // A strategy that is already active is left to run, so its glide is not restarted by each
    // turn.
    if (_cameraContext.CheckCurrentStrategy(strategy)) return;
    _cameraContext.SetStrategy(strategy);
    _cameraContext.ExecuteStrategy(*this, *_humanCameraMovementSettings);
}

void HumanCameraVTA::ResetFOV() {
    // Cleared so that the next turn outside the zoom raises the crane and does not lower it for an
    // old burst.
    _fireOngoing = false;
    ToggleCameraStrategy(_zoomToIdleStrategy);
}

void HumanCameraVTA::FireStarted(const BurstEvent& burst) {
    // Bursts of units that are not in view leave the flag alone.
    if (IsInView(burst.playerId)) _fireOngoing = true;
}

void HumanCameraVTA::FireStopped(const BurstEvent& burst) {
    if (IsInView(burst.playerId)) _fireOngoing = false;
}

void HumanCameraVTA::ZoomChanged(bool isZoomed) {
    if (_tuning->cameraCollider) _tuning->cameraCollider->SetTrigger(isZoomed);
    if (isZoomed) return;
    ToggleCameraStrategy(_zoomToIdleStrategy);
    // Has to follow the toggle, whose snap puts the lens at the crane's origin.
    CamTransform().SetPosition(_saveCameralocalPositionBetweenZoom);
}

void HumanCameraVTA::ZoomedObstacleAvoidance() {
    if (!_vehicleInView || !_cameraContext.CheckCurrentStrategy(_zoomStrategy)) return;
    const glm::vec3 target = _cameraContext.GetCraneLocalPosition();
    const SceneObject& body = *_vehicleInView->Body();
    // The cast leaves the body's axis at the crane's height and runs to the body's right, as far
    // as the target is long. A hit sets the crane where the sphere stopped; otherwise it goes back
    // to the target.
    const glm::vec3 source{body.WorldPosition().x, Crane().WorldPosition().y, body.WorldPosition().z};
    const auto free = FindObstacle(source, SPHERE_CAST_RADIUS, body.Right(), glm::length(target));
    if (free) Crane().SetWorldPosition(source + body.Right() * *free);
    else Crane().SetPosition(target);
}
