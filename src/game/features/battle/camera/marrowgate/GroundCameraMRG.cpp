#include "game/features/battle/camera/marrowgate/GroundCameraMRG.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

COMPONENT(GroundCameraMRG);

namespace {
constexpr float FOLLOW_SMOOTH_TIME = .06f;
constexpr float SHOULDER_RADIUS = .2f;  // above the lens's, whose sweep would miss a wall that it starts in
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
    KeepShoulderInFrontOfWalls();
    SetFOV();
    CheckObstacles();
    MoveLens();
    StopLensAtObstacle();
}

/// The camera trails the shoulder, and would cut the corner that the soldier runs or turns round.
void GroundCameraMRG::KeepShoulderInFrontOfWalls() const {
    const glm::vec3 feet = _vehicleInView->Position(), place = Owner().WorldPosition();
    const glm::vec3 head{feet.x, place.y, feet.z}, direction = Normalized(place - head);
    if (const auto hit = Physics::Current().SphereCast(head, SHOULDER_RADIUS, direction, glm::distance(head, place),
                                                       SceneryMask(), Triggers::Ignore))
        Owner().SetWorldPosition(head + direction * hit->distance);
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
    CamTransform().SetPosition(position);
    KeepLensInFrontOfWalls();
}

void GroundCameraMRG::KeepLensInFrontOfWalls() {
    CheckObstacles();
    StopLensAtObstacle();
}

/// In a fast turn the smoothed lens would trail through the wall for several frames.
void GroundCameraMRG::StopLensAtObstacle() const {
    glm::vec3 lens = CamTransform().Position();
    if (_camLocalPos.z > _defaultCameraLocalPos.z) lens.z = std::max(lens.z, _camLocalPos.z);
    CamTransform().SetPosition(lens);
}
