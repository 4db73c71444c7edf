/*
 * Steers the view over a soldier's shoulder: yaw goes to the camera object and pitch to the crane.
 * Both a turn and the killer's view swing the lens round, so each ends by drawing it out of walls
 * again.
 */
#include "game/features/battle/camera/marrowgate/HumanCameraMRG.h"

#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/battle/units/soldier/SoldierWeapon.h"
#include "game/features/soldier/IKController.h"

COMPONENT(HumanCameraMRG);

namespace {
constexpr glm::vec3 FIRST_UI_ANGLES{0, 150, 0};
}

void HumanCameraMRG::LaunchAwakeSequence(HumanCamera& tuning) {
    if (tuning.camUITransform) tuning.camUITransform->SetAngles(FIRST_UI_ANGLES);
    HumanCameraOf::LaunchAwakeSequence(tuning);
}

// The object's pitch and roll are rebuilt as zero each time, so only yaw builds up there. The
// crane keeps the yaw that AlignCrane gave it, and the UI transform copies that yaw without the
// pitch.
void HumanCameraMRG::Turn(float yaw, float pitch) {
    Owner().SetWorldRotation(engine::FromEuler({0, engine::ToEuler(Owner().WorldRotation()).y + yaw, 0}));
    const glm::vec3 crane = Crane().Angles();
    Crane().SetAngles({AddPitch(crane.x, pitch), crane.y, 0});
    if (_tuning->camUITransform) _tuning->camUITransform->SetAngles({0, crane.y, 0});
    KeepLensInFrontOfWalls();  // the frame's obstacle check has run before this turn
}

// Sets the object on the end point without smoothing, so the zoomed view does not trail the unit.
void HumanCameraMRG::CommonZoomMotion() {
    if (!_vehicleInView) return;
    Owner().SetWorldPosition(_vehicleInView->CameraEndPoint()->WorldPosition());
    MovingCameraToShotPoint();
    RotateCamera(_tuning->zoomSensitivityQualifier);
    SetFOV();
}

void HumanCameraMRG::FollowKillerView() {
    const auto* soldier = dynamic_cast<const SoldierController*>(VehicleInView());
    if (!soldier) return;
    Crane().SetWorldRotation(engine::LookRotation(soldier->Weapon().IkController().Owner().Forward()));
    KeepLensInFrontOfWalls();  // the frame's obstacle check has run before this turn, too
}
