#include "game/features/battle/camera/marrowgate/BattleCameraMRG.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/battle/units/soldier/SoldierWeapon.h"
#include "game/features/soldier/IKController.h"

using namespace engine;

namespace {
constexpr float FOLLOW_SMOOTH_TIME = .06f;
constexpr float SHOULDER_RADIUS = .2f;  // above the lens's, whose sweep would miss a wall that it starts in
constexpr std::array FORESEEN_SECONDS{.1f, .2f, .3f, .4f};
constexpr float DRAWING_IN_SECONDS = .15f;
constexpr float LEAST_DELTA = 1e-3f;
constexpr float ARRIVED_SQR_DISTANCE = .05f;
constexpr glm::vec3 FIRST_UI_ANGLES{0, 150, 0};
}  // namespace

BattleCameraMRG::BattleCameraMRG(BattleCamera& camera)
    : CameraRig(camera, {.scenery = LayerMask::Of({"Terrain", "Default", "Ignore Raycast"})}) {
    if (camera.camUITransform) camera.camUITransform->SetAngles(FIRST_UI_ANGLES);
}

// ---- following

void BattleCameraMRG::CommonMotion() {
    if (!_camera.VehicleInView()) return;
    Look();
    Follow({0, 0, 0}, FOLLOW_SMOOTH_TIME);
    KeepShoulderInFrontOfWalls();
    SetFOV();
    MoveLensWithForesight();
}

/// A bot's aim jumps about, so the camera follows its average, at a fixed height.
void BattleCameraMRG::Look() {
    if (!_camera.VehicleInView()->IsBot()) return _camera.CamTransform().LookAt(_camera.lookPoint->WorldPosition());
    glm::vec3 target = SmoothSightPoint();
    target.y = _camera.camRotateOffsetX;
    for (SceneObject* object : {&_camera.Owner(), &_camera.Crane(), &_camera.CamTransform()}) object->LookAt(target);
}

/// The camera trails the shoulder, and would cut the corner that the soldier runs or turns round.
void BattleCameraMRG::KeepShoulderInFrontOfWalls() const {
    SceneObject& object = _camera.Owner();
    const glm::vec3 feet = _camera.VehicleInView()->Position(), place = object.WorldPosition();
    const glm::vec3 head{feet.x, place.y, feet.z}, direction = Normalized(place - head);
    if (const auto hit = Physics::Current().SphereCast(head, SHOULDER_RADIUS, direction, glm::distance(head, place),
                                                       traits.scenery, Triggers::Ignore))
        object.SetWorldPosition(head + direction * hit->distance);
}

void BattleCameraMRG::FollowKillerView() {
    const auto* soldier = dynamic_cast<const SoldierController*>(_camera.VehicleInView());
    if (!soldier) return;
    _camera.Crane().SetWorldRotation(LookRotation(soldier->Weapon().IkController().Owner().Forward()));
    KeepLensInFrontOfWalls();  // the frame's obstacle check has run before this turn
}

/// Faces as the unit does, and lays the crane through its camera point.
void BattleCameraMRG::PlaceBehindVehicle() {
    const VehicleController& unit = *_camera.VehicleInView();
    _camera.Owner().SetWorldRotation(LookRotation(ProjectOnPlane(unit.WeaponForward(), {0, 1, 0})));

    SceneObject& crane = _camera.Crane();
    const glm::vec3 cameraPoint = unit.CameraPoint()->WorldPosition();
    crane.SetWorldRotation(LookRotation(Normalized(_camera.Owner().WorldPosition() - cameraPoint)));
    _camera.CamTransform().SetPosition(_defaultCameraLocalPos);
    KeepLensInFrontOfWalls();
}

void BattleCameraMRG::Turn(float yaw, float pitch) {
    _turnSpeed = yaw / std::max(float(Time().delta), LEAST_DELTA);
    SceneObject& object = _camera.Owner();
    object.SetWorldRotation(FromEuler({0, ToEuler(object.WorldRotation()).y + yaw, 0}));
    if (const VehicleController* unit = _camera.VehicleInView(); unit && yaw != 0) {
        // The shoulder goes round with the view, or what lies under the sight would slide on after a quick turn.
        const glm::vec3 shoulder = unit->CameraEndPoint()->WorldPosition() - unit->Position();
        object.SetWorldPosition(object.WorldPosition() + FromEuler({0, yaw, 0}) * shoulder - shoulder);
        KeepShoulderInFrontOfWalls();
    }
    const glm::vec3 crane = _camera.Crane().Angles();
    _camera.Crane().SetAngles({AddPitch(crane.x, pitch), crane.y, 0});
    if (_camera.camUITransform) _camera.camUITransform->SetAngles({0, crane.y, 0});
    KeepLensInFrontOfWalls();  // the frame's obstacle check has run before this turn, too
}

// ---- the zoom

bool BattleCameraMRG::BeginZoom() {
    _camera.SetVehicleInvisible();
    return true;
}

void BattleCameraMRG::EndZoom() { _camera.SetVehicleVisible(); }

void BattleCameraMRG::CommonZoomMotion() {
    const VehicleController* unit = _camera.VehicleInView();
    if (!unit) return;
    _camera.Owner().SetWorldPosition(unit->CameraEndPoint()->WorldPosition());
    MovingCameraToShotPoint();
    _camera.RotateCamera(_camera.zoomSensitivityQualifier);
    SetFOV();
}

/// The lens stays in front of a wall that the player turns his back to while it is on its way.
void BattleCameraMRG::MovingCameraToShotPoint() {
    glm::vec3 position = _camera.CamTransform().Position();
    if (glm::dot(position, position) > ARRIVED_SQR_DISTANCE)
        position = SmoothDamp(position, glm::vec3(0), _camToShootPointSmoothVelocity, _camera.cameraZoomInOutSmoothTime,
                              float(Time().delta));
    _camera.CamTransform().SetPosition(position);
    KeepLensInFrontOfWalls();
}

// ---- the lens

void BattleCameraMRG::SetCamDefaultPosition(const glm::vec3& position) {
    _defaultCameraLocalPos = position;
    _camera.CamTransform().SetPosition(position);
}

/// The lens stops at the sphere's centre. At the point of contact it would lie in the wall's very surface.
void BattleCameraMRG::CheckObstacles() {
    const glm::vec3 origin = _camera.Owner().WorldPosition();
    const glm::vec3 direction = Normalized(_camera.Crane().ToWorld(_defaultCameraLocalPos) - origin);
    _camLocalPos = _defaultCameraLocalPos;
    if (const auto free = FindObstacle(origin, SPHERE_CAST_RADIUS, direction, glm::length(_defaultCameraLocalPos)))
        _camLocalPos.z = _camera.Crane().ToLocal(origin + direction * *free).z;
}

void BattleCameraMRG::MoveLensWithForesight() {
    CheckObstacles();
    const float nearest = _camLocalPos.z;
    _camLocalPos.z = std::max(nearest, _defaultCameraLocalPos.z * ForeseenRoom(std::exchange(_turnSpeed, 0.f)));
    const bool movesIn = _camLocalPos.z > _camera.CamTransform().Position().z;
    MoveLens(movesIn ? DRAWING_IN_SECONDS : _camera.obstaclesAvoidanceSmoothTime);
    _camLocalPos.z = nearest;
    StopLensAtObstacle();
}

/// The least share of its way that the lens will have in the next moments, if he runs and turns on as he does now.
float BattleCameraMRG::ForeseenRoom(float turnSpeed) const {
    const VehicleController& unit = *_camera.VehicleInView();
    const glm::vec3 shoulder = _camera.Owner().WorldPosition() - unit.Position(), height{0, shoulder.y, 0};
    const glm::vec3 way = _camera.Crane().ToWorld(_defaultCameraLocalPos) - _camera.Owner().WorldPosition();
    const float length = glm::length(way);
    const auto reach = [&](const glm::vec3& from, const glm::vec3& to) {
        return Physics::Current().Linecast(from, to, traits.scenery, Triggers::Ignore) ? from : to;
    };
    float room = 1;
    for (const float seconds : FORESEEN_SECONDS) {
        const glm::quat turn = FromEuler({0, turnSpeed * seconds, 0});
        const glm::vec3 head = reach(unit.Position() + height, unit.Position() + unit.Velocity() * seconds + height);
        const glm::vec3 origin = reach(head, head - height + turn * shoulder);
        if (const auto free = FindObstacle(origin, SPHERE_CAST_RADIUS, turn * way / length, length))
            room = std::min(room, *free / length);
    }
    return room;
}

/// In a fast turn the smoothed lens would trail through the wall for several frames.
void BattleCameraMRG::StopLensAtObstacle() const {
    glm::vec3 lens = _camera.CamTransform().Position();
    if (_camLocalPos.z > _defaultCameraLocalPos.z) lens.z = std::max(lens.z, _camLocalPos.z);
    _camera.CamTransform().SetPosition(lens);
}

void BattleCameraMRG::KeepLensInFrontOfWalls() {
    CheckObstacles();
    StopLensAtObstacle();
}
