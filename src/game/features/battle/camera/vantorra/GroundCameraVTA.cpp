/*
 * Follows a unit from below its camera end point and draws the lens in front of obstacles, among
 * them the map's borders.
 */
#include "game/features/battle/camera/vantorra/GroundCameraVTA.h"

#include "game/features/battle/units/VehicleController.h"

COMPONENT(GroundCameraVTA);

namespace {
constexpr float FOLLOW_SMOOTH_TIME = .02f;
}

engine::LayerMask GroundCameraVTA::SceneryMask() const {
    return GroundCameraOf::SceneryMask() | engine::LayerMask::Of({"OutOfMap"});
}

void GroundCameraVTA::OnVehicleSwitch() {
    // Jumps to the new unit instead of gliding across from the old one; the next CommonMotion then
    // brings the object down to its anchor.
    Owner().SetWorldPosition(_vehicleInView->CameraEndPoint()->WorldPosition());
    FaceLikeVehicle();
    TakeLookPoint();
}

void GroundCameraVTA::CommonMotion() {
    if (!_vehicleInView) return;
    Follow(DISPLACE_VEHICLE_ANCHOR, FOLLOW_SMOOTH_TIME);
    CheckObstacles();
    MoveLens();
}

void GroundCameraVTA::FollowKillerView() {
    if (!_vehicleInView) return;
    const glm::vec3 target = SmoothSightPoint();
    Owner().LookAt(target);
    CamTransform().LookAt(target);
}
