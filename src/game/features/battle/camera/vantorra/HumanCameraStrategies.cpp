/*
 * Places the crane and sets the field of view either by a pair of tweens over time or by a jump
 * within the call. The returned place is the crane's goal, which a glide reaches only later.
 */
#include "game/features/battle/camera/vantorra/HumanCameraStrategies.h"

#include "engine/tweens/Tweens.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/camera/vantorra/HumanCameraMovementSettings.h"

using namespace engine;

namespace {
float SquaredLength(const glm::vec3& vector) { return glm::dot(vector, vector); }

// Also zeroes the lens's place on the crane, so a caller who wants the old one back must set it
// afterwards.
glm::vec3 Snap(const BattleCamera& camera, const glm::vec3& position, float fieldOfView) {
    camera.Crane().SetPosition(position);
    camera.Cam().SetFieldOfView(fieldOfView);
    camera.CamTransform().SetPosition({0, 0, 0});
    return position;
}
}  // namespace

glm::vec3 HumanCameraGlide::Glide(BattleCamera& camera, const glm::vec3& position, float fieldOfView, float seconds) {
    Camera& lens = camera.Cam();
    _clipMove = tweens::Move(camera.Crane(), position, seconds);
    _clipFov = tweens::Number(
        lens, [&lens] { return lens.FieldOfView(); }, [&lens](float degrees) { lens.SetFieldOfView(degrees); },
        fieldOfView, seconds);
    return position;
}

void HumanCameraGlide::Stop() {
    _clipMove.Stop();
    _clipFov.Stop();
}

glm::vec3 HumanCameraIdle::Move(BattleCamera& camera, const Settings& settings) {
    return Glide(camera, settings.highPosition, settings.idleFov, settings.idleTransitionTime);
}

/// The time shrinks with the part of the way that the crane has already come.
glm::vec3 HumanCameraFire::Move(BattleCamera& camera, const Settings& settings) {
    // Progress is measured in squared distances from the crane's local origin. With 4 for high, 1
    // for low and 2.5 for the crane now, the share is 1.5 / 3, and the glide takes half the time.
    // Equal heights would divide by zero, so they take the full time.
    const float low = SquaredLength(settings.lowPosition);
    const float whole = std::abs(SquaredLength(settings.highPosition) - low);
    const float share = whole > 0 ? std::abs(SquaredLength(camera.Crane().Position()) - low) / whole : 1;
    return Glide(camera, settings.lowPosition, settings.fireFov, settings.fireTransitionTime * share);
}

glm::vec3 HumanCameraZoom::Move(BattleCamera& camera, const Settings& settings) {
    camera.SetVehicleInvisible();
    // Keeps the side and height that the crane has now, even halfway through a glide, and drops
    // only its depth.
    return Snap(camera, camera.Crane().Position() * glm::vec3(1, 1, 0), settings.zoomedFov);
}

glm::vec3 HumanCameraFromZoomToIdle::Move(BattleCamera& camera, const Settings& settings) {
    camera.SetVehicleVisible();
    return Snap(camera, settings.highPosition, settings.idleFov);
}
