/*
 * Runs the rig's motion first in a frame, then the camera's input steps where the state has them.
 */
#include "game/features/battle/camera/CameraState.h"

#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/camera/CameraRig.h"

void RegularState::CameraMotion() {
    _camera.Rig().CommonMotion();
    _camera.RotateCamera(1);
    // Read after the motion, which has thus run unzoomed this frame.
    _camera.CheckJoystickZoomBtn();
}

void RegularState::OnStateChanged() { _camera.ZoomOut(); }

void ZoomedState::CameraMotion() {
    _camera.Rig().CommonZoomMotion();
    _camera.CheckJoystickZoomBtn();
}

void KillerShowState::CameraMotion() {
    _camera.Rig().CommonMotion();
    _camera.Rig().FollowKillerView();
}
