#include "game/features/battle/camera/marrowgate/BattleCameraMRG.h"

#include "game/features/events/EventPayloads.h"

COMPONENT(BattleCameraMRG);

void BattleCameraMRG::OnStart() {
    BattleCamera::OnStart();
    CamTransform().SetPlace({});
    _startPlace = Owner().Place();
    _startCranePlace = Crane().Place();
}

void BattleCameraMRG::ReturnToStart() {
    Owner().SetPlace(_startPlace);
    Crane().SetPlace(_startCranePlace);
    CamTransform().SetPlace({});
    ResetFOV();
}

void BattleCameraMRG::OnVehicleLeft(int playerId) {
    if (!IsInView(playerId)) return;
    ReturnToStart();
    SetState(_startState);
}

void BattleCameraMRG::ZoomIn() {
    if (IsZoomed() || IsInState(_offState)) return;
    SetVehicleInvisible();
    _camFOV = ZoomedCamFOV();
    SetState(_zoomedState);
    AnnounceZoom(true);
}

void BattleCameraMRG::ZoomOut() {
    _camFOV = DefaultCamFOV();
    SetVehicleVisible();
    SetState(_regularState);
    AnnounceZoom(false);
}

void BattleCameraMRG::SetCamDefaultPosition(float x, float y, float z) {
    _defaultCameraLocalPos = {x, y, z};
    CamTransform().SetPosition(_defaultCameraLocalPos);
}

/// The lens stops at the sphere's centre. At the point of contact it would lie in the wall's very surface.
void BattleCameraMRG::CheckObstacles() {
    const glm::vec3 origin = Owner().WorldPosition();
    const glm::vec3 direction = engine::Normalized(Crane().ToWorld(_defaultCameraLocalPos) - origin);
    _camLocalPos = _defaultCameraLocalPos;
    if (const auto free = FindObstacle(origin, SPHERE_CAST_RADIUS, direction, glm::length(_defaultCameraLocalPos)))
        _camLocalPos.z = Crane().ToLocal(origin + direction * *free).z;
}
