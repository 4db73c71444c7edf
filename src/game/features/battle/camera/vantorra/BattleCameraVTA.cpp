/*
 * Drives a camera object that carries yaw and pitch, hangs below the unit's camera end point and
 * has its lens drawn in front of obstacles. Each turn also picks the crane's strategy from the
 * zoom and fire state. A strategy acts once, when it takes over, and the context keeps the place
 * it returned for the zoomed wall check. The first turn of a zoom saves the lens's place, which
 * EndZoom puts back.
 */
#include "game/features/battle/camera/vantorra/BattleCameraVTA.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/camera/vantorra/HumanCameraMovementSettings.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/profile/ProfileInfo.h"

using namespace engine;

COMPONENT(HumanCameraMovementSettings, highPosition, lowPosition, zoomedPosition, idleFov, fireFov, zoomedFov,
          idleTransitionTime, fireTransitionTime);

namespace {
constexpr float FOLLOW_SMOOTH_TIME = .02f;
/// Where the camera's object hangs, from the unit's camera end point.
constexpr glm::vec3 DISPLACE_VEHICLE_ANCHOR{0, -.8f, 0};
/// A lens that is pushed nearer than this to the unit's axis would be inside the head, and dodges to the left and up.
constexpr float HEAD_CLEARANCE = .35f;
// Sideways and upward place in the crane's own space; the depth comes from the obstacle check.
constexpr glm::vec2 DODGED_LENS{-.65f, .3f};
}  // namespace

/// The borders of the map are triggers, and stop this game's lens too.
BattleCameraVTA::BattleCameraVTA(BattleCamera& camera, const ProfileInfo& profile)
    : CameraRig(camera, {.scenery = LayerMask::Of({"Terrain", "Default", "OutOfMap"}),
                         .avoidsTriggers = true,
                         .endsZoomToReload = true,
                         .parksForOwnUnitOnly = true}),
      _profileInfo(profile) {
    const Template settings("Vantorra/CameraSettings/HumanCameraMovementSettings");
    _humanCameraMovementSettings = settings.CopyTo(camera.Owner()).Get<HumanCameraMovementSettings>();
}

// ---- following

void BattleCameraVTA::CommonMotion() {
    if (!_camera.VehicleInView()) return;
    // The obstacle cast starts from the object, so the object moves first; the lens moves last,
    // once its place has been chosen.
    Follow(DISPLACE_VEHICLE_ANCHOR, FOLLOW_SMOOTH_TIME);
    CheckObstacles();
    MoveLens(_camera.obstaclesAvoidanceSmoothTime);
}

void BattleCameraVTA::FollowKillerView() {
    if (!_camera.VehicleInView()) return;
    const glm::vec3 target = SmoothSightPoint();
    _camera.Owner().LookAt(target);
    // The lens sits away from the object, so it needs a turn of its own to hold the target in the
    // middle.
    _camera.CamTransform().LookAt(target);
}

void BattleCameraVTA::OnMyVehicleReady() {
    // A burst of the previous unit must not lower the crane for the new one.
    _fireOngoing = false;
    if (const VehicleController* unit = _camera.MyVehicle())
        _camera.Owner().SetAngles({0, unit->Owner().Angles().y, 0});
}

void BattleCameraVTA::Turn(float yaw, float pitch) {
    SceneObject& object = _camera.Owner();
    const glm::vec3 angles = ToEuler(object.WorldRotation());
    object.SetWorldRotation(FromEuler({AddPitch(angles.x, pitch), angles.y + yaw, 0}));
    // The crane's strategy is chosen here, so a burst that starts or stops shows at the next turn.
    MoveCraneHorizontaly();
}

void BattleCameraVTA::SetCamDefaultPosition(const glm::vec3&) {
    _camera.pointWithoutObstacles->SetPosition(_defaultCameraLocalPos);
}

void BattleCameraVTA::CheckObstacles() {
    constexpr float RADIUS = SPHERE_CAST_RADIUS;
    const SceneObject &object = _camera.Owner(), &crane = _camera.Crane(), &goal = *_camera.pointWithoutObstacles;
    // The crane's height is added along the world's up axis, so pitch does not shift it. With a
    // radius of .2, the cast starts .1 to the right and .2 ahead of the object, with a sphere of
    // .15.
    const glm::vec3 source = object.WorldPosition() + object.Right() * (RADIUS * .5f) + object.Forward() * RADIUS +
                             glm::vec3(0, crane.Position().y, 0);
    const glm::vec3 direction = Normalized(goal.WorldPosition() - source);
    const float length = glm::length(crane.Position() + goal.Position()) + RADIUS;

    // The default place stands unless the cast hits something, so the lens heads back once the way
    // is free.
    _camLocalPos = _defaultCameraLocalPos;
    const auto free = FindObstacle(source, RADIUS * .75f, direction, length);
    if (!free) return;
    const glm::vec3 stop = source + direction * *free;
    _camLocalPos = crane.ToLocal(stop);
    // A stop .2 to the right of the object is under .35, so the lens goes to the dodged place and
    // keeps only its depth; at .5 it stays where the cast stopped. A stop on the left counts as
    // too near as well.
    if (object.ToLocal(stop).x < HEAD_CLEARANCE) _camLocalPos = {DODGED_LENS, _camLocalPos.z};
}

// ---- the zoom

bool BattleCameraVTA::BeginZoom() {
    const VehicleController* unit = _camera.MyVehicle();
    if (!unit || !(unit->IsAiming() || unit->IsSprinting())) return false;
    // Taken from the lens as it stands now, before a turn brings in the zoom strategy, which snaps
    // the lens onto the crane.
    _losPoint = FindLosPoint();
    if (_camera.cameraCollider) _camera.cameraCollider->SetTrigger(true);
    return true;
}

glm::vec3 BattleCameraVTA::FindLosPoint() const {
    const glm::vec3 origin = _camera.CamTransform().WorldPosition(), forward = _camera.CamTransform().Forward();
    const LayerMask hitMask = LayerMask(BattleLayers::HitMask()) & ~LayerMask::Of({"Player"});
    const auto hit = Physics::Current().Raycast(origin, forward, MAX_DISTANCE_TO_AIM, hitMask);
    // A first hit nearer than 2.5 is dropped, and nothing behind it is looked for: a hit at 1.2
    // gives the point 500 ahead, one at 40 gives the hit itself.
    return hit && hit->distance >= MIN_DISTANCE_TO_AIM ? hit->point : origin + forward * MAX_DISTANCE_TO_AIM;
}

void BattleCameraVTA::EndZoom() {
    if (_camera.cameraCollider) _camera.cameraCollider->SetTrigger(false);
    // The strategy's snap puts the lens at the crane's origin, so the saved place can only be
    // restored after it.
    ToggleCameraStrategy(_zoomToIdleStrategy);
    _camera.CamTransform().SetPosition(_saveCameralocalPositionBetweenZoom);
    _camera.CamTransform().SetAngles({0, 0, 0});
}

void BattleCameraVTA::ResetFOV() {
    _fireOngoing = false;
    ToggleCameraStrategy(_zoomToIdleStrategy);
}

void BattleCameraVTA::CommonZoomMotion() {
    const VehicleController* unit = _camera.VehicleInView();
    if (!unit) return;
    ZoomedObstacleAvoidance();
    _camera.Owner().SetWorldPosition(unit->CameraEndPoint()->WorldPosition() + DISPLACE_VEHICLE_ANCHOR);
    _camera.RotateCamera(_camera.zoomSensitivityQualifier);
}

/// Keeps the zoomed crane out of a wall on the soldier's right.
void BattleCameraVTA::ZoomedObstacleAvoidance() const {
    // The stored target belongs to whichever strategy is active, so it is of use here only while
    // that is the zoom.
    if (!_cameraContext.CheckCurrentStrategy(_zoomStrategy)) return;
    const glm::vec3 target = _cameraContext.GetCraneLocalPosition();
    SceneObject& crane = _camera.Crane();
    const SceneObject& body = *_camera.VehicleInView()->Body();
    const glm::vec3 source{body.WorldPosition().x, crane.WorldPosition().y, body.WorldPosition().z};
    const auto free = FindObstacle(source, SPHERE_CAST_RADIUS, body.Right(), glm::length(target));
    // Without a hit the crane returns to the stored target, so a push by a wall lasts no longer
    // than the wall is there.
    if (free) crane.SetWorldPosition(source + body.Right() * *free);
    else crane.SetPosition(target);
}

// ---- the crane

void BattleCameraVTA::MoveCraneHorizontaly() {
    if (_camera.IsZoomed()) {
        // Saved only on the way into the zoom; a later turn would save the place that the snap has
        // already zeroed.
        if (!_cameraContext.CheckCurrentStrategy(_zoomStrategy))
            _saveCameralocalPositionBetweenZoom = _camera.CamTransform().Position();
        return ToggleCameraStrategy(_zoomStrategy);
    }
    if (_fireOngoing && _profileInfo.camToTankDistanceCheckbox) ToggleCameraStrategy(_fireStrategy);
    else ToggleCameraStrategy(_idleStrategy);
}

void BattleCameraVTA::ToggleCameraStrategy(IHumanCameraStrategy& strategy) {
    // Turns call this again and again; without the early return each would restart the glide.
    // SetStrategy stops the old glide before the new move starts, or both would drive the crane.
    if (_cameraContext.CheckCurrentStrategy(strategy)) return;
    _cameraContext.SetStrategy(strategy);
    _cameraContext.ExecuteStrategy(_camera, *_humanCameraMovementSettings);
}
