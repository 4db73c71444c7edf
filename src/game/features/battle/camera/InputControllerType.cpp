#include "game/features/battle/camera/InputControllerType.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/input/TouchReceiver.h"
#include "game/state/project/input/Input.h"

namespace {
constexpr float STICK_UNITS_PER_SECOND = 100;  // 160 degrees at the default sensitivity

/// The mouse gives a distance and a gamepad's stick a speed, so the two are scaled apart and added. A free cursor only
/// points, as at the phrases of the quick chat.
float Look(const BattleCamera& camera, engine::Axis mouseAxis, std::string_view stickAction) {
    const bool isMouseLooking = camera.IsMouseControlled() && engine::Screen::Current().isCursorLocked;
    const float byMouse = isMouseLooking ? engine::Input::Current().Value(mouseAxis) : 0;
    return byMouse + Novaru::Input::GetAxis(stickAction) * STICK_UNITS_PER_SECOND * float(engine::Time().delta);
}
}  // namespace

float TouchInputController::XAxis() const { return TouchReceiver::DeltaTouchPosition->x; }
float TouchInputController::YAxis() const { return TouchReceiver::DeltaTouchPosition->y; }

float MouseInputController::XAxis() const { return Look(_camera, engine::Axis::MouseX, "CamHorizontal"); }
float MouseInputController::YAxis() const { return Look(_camera, engine::Axis::MouseY, "CamVertical"); }

float JoystickInputController::XAxis() const { return Look(_camera, engine::Axis::MouseX, "CamHorizontal"); }
float JoystickInputController::YAxis() const { return Look(_camera, engine::Axis::MouseY, "CamVertical"); }
