#include "game/features/battle/camera/vantorra/BattleCameraVTA.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/BattleEvents.h"

using namespace engine;

COMPONENT(BattleCameraVTA);

namespace {
/// A lens that is pushed nearer than this to the unit's axis would be inside the head, and dodges to the left and up.
constexpr float HEAD_CLEARANCE = .35f;
constexpr glm::vec2 DODGED_LENS{-.65f, .3f};
}  // namespace

void BattleCameraVTA::ZoomIn() {
    if (IsZoomed() || IsInState(_offState) || !_myVehicle || !(_myVehicle->IsAiming() || _myVehicle->isSprinting))
        return;
    _losPoint = FindLosPoint();
    _camFOV = ZoomedCamFOV();
    SetState(_zoomedState);
    AnnounceZoom(true);
}

glm::vec3 BattleCameraVTA::FindLosPoint() const {
    const glm::vec3 origin = CamTransform().WorldPosition(), forward = CamTransform().Forward();
    const LayerMask hitMask = LayerMask(BattleLayers::HitMask()) & ~LayerMask::Of({"Player"});
    const auto hit = Physics::Current().Raycast(origin, forward, MAX_DISTANCE_TO_AIM, hitMask);
    return hit && hit->distance >= MIN_DISTANCE_TO_AIM ? hit->point : origin + forward * MAX_DISTANCE_TO_AIM;
}

void BattleCameraVTA::ZoomOut() {
    _camFOV = DefaultCamFOV();
    SetState(_regularState);
    AnnounceZoom(false);
    CamTransform().SetAngles({0, 0, 0});
}

void BattleCameraVTA::ReloadZoomOut() {
    if (IsZoomed()) ZoomOut();
}

void BattleCameraVTA::ReturnToStart() {
    ResetFOV();
    Crane().SetPlace({});
    CamTransform().SetPlace({});
    GoToInitialPlace();
}

void BattleCameraVTA::SetCamDefaultPosition(float, float, float) {
    _tuning->pointWithoutObstacles->SetPosition(_defaultCameraLocalPos);
}

void BattleCameraVTA::OnVehicleLeft(int playerId) {
    if (!_myVehicle) return;
    if (_vehicleInView && playerId == _myVehicle->PlayerId()) {
        ReturnToStart();
        SetState(_startState);
    } else if (IsInState(_killerShowState)) {
        OnVehicleKilled({playerId, _myVehicle->PlayerId()});
    }
}

void BattleCameraVTA::SwitchToMyVehicle() {
    ResetFOV();
    BattleCamera::SwitchToMyVehicle();
}

void BattleCameraVTA::OnBattleEnd() {
    ResetFOV();
    BattleCamera::OnBattleEnd();
}

void BattleCameraVTA::CheckObstacles() {
    constexpr float RADIUS = SPHERE_CAST_RADIUS;
    const SceneObject &object = Owner(), &goal = *_tuning->pointWithoutObstacles;
    const glm::vec3 source = object.WorldPosition() + object.Right() * (RADIUS * .5f) + object.Forward() * RADIUS +
                             glm::vec3(0, Crane().Position().y, 0);
    const glm::vec3 direction = Normalized(goal.WorldPosition() - source);
    const float length = glm::length(Crane().Position() + goal.Position()) + RADIUS;

    _camLocalPos = _defaultCameraLocalPos;
    const auto free = FindObstacle(source, RADIUS * .75f, direction, length);
    if (!free) return;
    const glm::vec3 stop = source + direction * *free;
    _camLocalPos = Crane().ToLocal(stop);
    if (object.ToLocal(stop).x < HEAD_CLEARANCE) _camLocalPos = {DODGED_LENS, _camLocalPos.z};
}
