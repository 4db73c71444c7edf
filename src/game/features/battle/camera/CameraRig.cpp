/*
 * Supplies the smoothing, obstacle check and pitch limit from which a game's rig builds its frame
 * motion. The camera object, the lens and the field of view are damped separately, each with a
 * velocity kept from frame to frame. A change of unit goes through TakeOver, which empties the
 * averaged sight points and sets the layer mask that later obstacle checks use.
 */
#include "game/features/battle/camera/CameraRig.h"

#include <numeric>

#include "engine/physics/Physics.h"
#include "game/common/scene/LiteralKeys.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;
using Novaru::LiteralKeys::Tag;

namespace {
constexpr float FOV_TOLERANCE = .1f;  // degrees
constexpr double JUMP_SECONDS = .1;
}  // namespace

void CameraRig::TakeOver(const VehicleController& unit) {
    _smoothLookPoint.clear();
    _cameraCollisionMask = traits.scenery | unit.OthersLayerMask();
}

void CameraRig::JumpForAMoment() { _jumpsUntil = Time().scaled + JUMP_SECONDS; }

void CameraRig::Follow(const glm::vec3& offset, float smoothTime) {
    SceneObject& object = _camera.Owner();
    const glm::vec3 shoulder = _camera.VehicleInView()->CameraEndPoint()->WorldPosition();
    // The jump drops the offset as well as the smoothing, so the object lands exactly on the
    // shoulder.
    if (Time().scaled < _jumpsUntil) return object.SetWorldPosition(shoulder);
    object.SetWorldPosition(
        SmoothDamp(object.WorldPosition(), shoulder + offset, _camSmoothVelocity, smoothTime, float(Time().delta)));
}

void CameraRig::MoveLens(float smoothTime) {
    SceneObject& lens = _camera.CamTransform();
    lens.SetPosition(
        SmoothDamp(lens.Position(), _camLocalPos, _camLocalPosSmoothVelocity, smoothTime, float(Time().delta)));
}

void CameraRig::ResetFOV() {
    // The target changes too, or SetFOV would drift back to the old one.
    _camFOV = _camera.defaultCamFOV;
    _camera.Cam().SetFieldOfView(_camFOV);
}

void CameraRig::SetFOV() {
    Camera& lens = _camera.Cam();
    if (std::abs(lens.FieldOfView() - _camFOV) < FOV_TOLERANCE) return;
    lens.SetFieldOfView(SmoothDampAngle(lens.FieldOfView(), _camFOV, _camFOVsmoothVelocity,
                                        _camera.cameraZoomInOutSmoothTime, float(Time().delta)));
}

glm::vec3 CameraRig::SmoothSightPoint() {
    _smoothLookPoint.push_back(_camera.VehicleInView()->CamSightPoint());
    // With a listCount of 10, the eleventh point pushes out the oldest. At 0 or below, the newest
    // still stays, so the division never meets an empty list.
    if (std::ssize(_smoothLookPoint) > std::max(_camera.listCount, 1)) _smoothLookPoint.erase(_smoothLookPoint.begin());
    return std::accumulate(_smoothLookPoint.begin(), _smoothLookPoint.end(), glm::vec3(0)) /
           float(_smoothLookPoint.size());
}

std::optional<float> CameraRig::FindObstacle(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                             float distance) const {
    const auto hit = Physics::Current().SphereCast(origin, radius, direction, distance, _cameraCollisionMask,
                                                   traits.avoidsTriggers ? Triggers::Count : Triggers::Ignore);
    if (!hit || Tag::CompareTag(hit->collider->Owner(), Tag::Key::IgnoreCameraCollision)) return std::nullopt;
    return hit->distance;
}

/// The old pitch is made signed first, so that no flick is fast enough to come out at the other limit.
float CameraRig::AddPitch(float pitch, float degrees) {
    // A pitch of 350 counts as -10, so turning by -35 gives -45, held at -40. Unsigned, 315 would
    // be held at +40.
    return Clamp(DeltaAngle(0, pitch) + degrees, -BattleCamera::VERT_MAX_ANGLE, BattleCamera::VERT_MAX_ANGLE);
}
