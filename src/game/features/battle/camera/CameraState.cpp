#include "game/features/battle/camera/CameraState.h"

#include "game/features/battle/camera/BattleCamera.h"

void RegularState::CameraMotion() {
    _camera.CommonMotion();
    _camera.CurrentInputController().RegularSpecificCameraMotion();
    _camera.CheckJoystickZoomBtn();
}

void RegularState::OnStateChanged() { _camera.ZoomOut(); }

void ZoomedState::CameraMotion() {
    _camera.ZoomedObstacleAvoidance();
    _camera.CurrentInputController().ZoomSpecificCameraMotion();
    _camera.CheckJoystickZoomBtn();
}

void KillerShowState::CameraMotion() {
    _camera.CommonMotion();
    _camera.FollowKillerView();
}
