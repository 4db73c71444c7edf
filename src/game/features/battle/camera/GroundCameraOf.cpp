#include "game/features/battle/camera/GroundCameraOf.h"

#include <numeric>

#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/camera/marrowgate/BattleCameraMRG.h"
#include "game/features/battle/camera/vantorra/BattleCameraVTA.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

namespace {
glm::vec3 Level(const glm::vec3& direction) { return Normalized(ProjectOnPlane(direction, {0, 1, 0})); }
}  // namespace

template <class Variant> void GroundCameraOf<Variant>::LaunchAwakeSequence(HumanCamera& tuning) {
    Variant::LaunchAwakeSequence(tuning);
    if (const int trees = Layers::Named("Trees"); trees >= 0)
        this->Cam().SetCullDistance(trees, tuning.treesCullDistance);
}

template <class Variant> glm::vec3 GroundCameraOf<Variant>::CameraGroundForward() const {
    const VehicleController* unit = this->VehicleInView();
    return unit && unit->WeaponKit() ? Level(unit->WeaponForward()) : glm::vec3(0);
}

template <class Variant> void GroundCameraOf<Variant>::SwitchToMyVehicle() {
    Variant::SwitchToMyVehicle();
    if (this->_myVehicle) TakeOverVehicle();
}

template <class Variant> void GroundCameraOf<Variant>::SwitchToKiller() {
    Variant::SwitchToKiller();
    TakeOverVehicle();
}

template <class Variant> void GroundCameraOf<Variant>::TakeOverVehicle() {
    _smoothLookPoint.clear();
    this->OnVehicleSwitch();
    if (const VehicleController* unit = this->VehicleInView())
        this->_cameraCollisionMask = SceneryMask() | unit->OthersLayerMask();
}

/// The weapon comes a few frames after its soldier; until then the body tells the direction.
template <class Variant> void GroundCameraOf<Variant>::FaceLikeVehicle() const {
    glm::vec3 forward = CameraGroundForward();
    if (forward == glm::vec3(0)) forward = Level(this->_vehicleInView->Owner().Forward());
    this->Owner().SetWorldRotation(LookRotation(forward));
}

template <class Variant> void GroundCameraOf<Variant>::TakeLookPoint() const {
    const SceneObject& aim = *this->_vehicleInView->LookPoint();
    this->_tuning->lookPoint->SetWorldPosition(aim.WorldPosition());
    this->_tuning->lookPoint->SetWorldRotation(LookRotation(aim.Forward()));
    this->CamTransform().LookAt(aim.WorldPosition());
}

template <class Variant> void GroundCameraOf<Variant>::Follow(const glm::vec3& offset, float smoothTime) {
    SceneObject& object = this->Owner();
    const glm::vec3 shoulder = this->_vehicleInView->CameraEndPoint()->WorldPosition();
    if (_noSmooth) return object.SetWorldPosition(shoulder);
    object.SetWorldPosition(
        SmoothDamp(object.WorldPosition(), shoulder + offset, _camSmoothVelocity, smoothTime, float(Time().delta)));
}

template <class Variant> void GroundCameraOf<Variant>::MoveLens() {
    SceneObject& lens = this->CamTransform();
    lens.SetPosition(SmoothDamp(lens.Position(), this->_camLocalPos, _camLocalPosSmoothVelocity,
                                this->_tuning->obstaclesAvoidanceSmoothTime, float(Time().delta)));
}

template <class Variant> glm::vec3 GroundCameraOf<Variant>::SmoothSightPoint() {
    _smoothLookPoint.push_back(this->_vehicleInView->CamSightPoint());
    if (std::ssize(_smoothLookPoint) > std::max(this->_tuning->listCount, 1))
        _smoothLookPoint.erase(_smoothLookPoint.begin());
    return std::accumulate(_smoothLookPoint.begin(), _smoothLookPoint.end(), glm::vec3(0)) /
           float(_smoothLookPoint.size());
}

template class GroundCameraOf<BattleCameraMRG>;
template class GroundCameraOf<BattleCameraVTA>;
