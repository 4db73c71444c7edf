#include "game/features/battle/camera/InputControllerType.h"

#include "engine/input/Input.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/input/TouchReceiver.h"
#include "game/state/project/input/Input.h"

void InputControllerType::RegularSpecificCameraMotion() const { _camera.TouchSpecificMotion(); }
void InputControllerType::ZoomSpecificCameraMotion() const { _camera.TouchSpecificZoomMotion(); }

float TouchInputController::XAxis() const { return TouchReceiver::DeltaTouchPosition->x; }
float TouchInputController::YAxis() const { return TouchReceiver::DeltaTouchPosition->y; }

float MouseInputController::XAxis() const { return engine::Input::Current().Value(engine::Axis::MouseX); }
float MouseInputController::YAxis() const { return engine::Input::Current().Value(engine::Axis::MouseY); }
void MouseInputController::RegularSpecificCameraMotion() const { _camera.MouseSpecificMotion(); }
void MouseInputController::ZoomSpecificCameraMotion() const { _camera.MouseSpecificZoomMotion(); }

float JoystickInputController::XAxis() const { return Novaru::Input::GetAxis("CamHorizontal"); }
float JoystickInputController::YAxis() const { return Novaru::Input::GetAxis("CamVertical"); }
