#include "game/features/battle/camera/marrowgate/GroundCameraMRG.h"

#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

COMPONENT(GroundCameraMRG);

namespace {
constexpr float FOLLOW_SMOOTH_TIME = .06f;
constexpr float ARRIVED_SQR_DISTANCE = .05f;
}  // namespace

void GroundCameraMRG::OnVehicleSwitch() {
    Owner().SetWorldPosition(_vehicleInView->CameraEndPoint()->WorldPosition());
    AlignCrane();
    TakeLookPoint();
}

void GroundCameraMRG::AlignCrane() const {
    FaceLikeVehicle();
    const glm::vec3 cameraPoint = _vehicleInView->CameraPoint()->WorldPosition();
    Crane().SetWorldRotation(LookRotation(Normalized(Owner().WorldPosition() - cameraPoint)));
    CamTransform().SetPosition(Crane().ToLocal(cameraPoint));
}

void GroundCameraMRG::CommonMotion() {
    if (!_vehicleInView) return;
    Look();
    Follow({0, 0, 0}, FOLLOW_SMOOTH_TIME);
    SetFOV();
    CheckObstacles();
    MoveLens();
    // In a fast turn the smoothed lens would trail through the wall for several frames.
    glm::vec3 lens = CamTransform().Position();
    if (_camLocalPos.z > _defaultCameraLocalPos.z) lens.z = std::max(lens.z, _camLocalPos.z);
    CamTransform().SetPosition(lens);
}

/// A bot's aim jumps about, so the camera follows its average, at a fixed height.
void GroundCameraMRG::Look() {
    if (!_vehicleInView->IsBot()) return CamTransform().LookAt(_tuning->lookPoint->WorldPosition());
    glm::vec3 target = SmoothSightPoint();
    target.y = _tuning->camRotateOffsetX;
    for (SceneObject* object : {&Owner(), &Crane(), &CamTransform()}) object->LookAt(target);
}

/// The lens stays in front of a wall that the player turns his back to while it is on its way.
void GroundCameraMRG::MovingCameraToShotPoint() {
    glm::vec3 position = CamTransform().Position();
    if (glm::dot(position, position) > ARRIVED_SQR_DISTANCE)
        position = SmoothDamp(position, glm::vec3(0), _camToShootPointSmoothVelocity,
                              _tuning->cameraZoomInOutSmoothTime, float(Time().delta));
    CheckObstacles();
    position.z = std::max(position.z, _camLocalPos.z);
    CamTransform().SetPosition(position);
}
