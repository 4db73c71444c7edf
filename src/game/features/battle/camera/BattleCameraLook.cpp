#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "engine/interface/Hand.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/camera/CameraRig.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/DeviceSettings.h"
#include "game/state/project/input/Input.h"
#include "platform/Device.h"

using namespace engine;

namespace {
constexpr float LEAST_SENSITIVITY = .1f, SENSITIVITY_RANGE = 3;
constexpr float STICKY_AIM_SLOWDOWN = .35f;
constexpr float FOLLOWED_AIM_DISTANCE = 20, FOLLOWED_AIM_SECONDS = .2f;

/// Some phones report their fingerprint sensor as a gamepad.
bool HasConnectedJoystick() {
    return std::ranges::any_of(Input::Current().gamepads, [](const std::string& name) { return name != "uinput-fpc"; });
}

/// The swipe in a gamepad's units, so that it turns the view as far as it does without one.
glm::vec2 BesideGamepad(const TouchInputController& swipe) {
    return glm::vec2(swipe.XAxis(), swipe.YAxis()) * swipe.SensitivityQualifier();
}

bool WasScreenTapped() {
    const Input& input = Input::Current();
    if (!platform::Device().IsHandheld()) return input.WentDown(Key::MouseLeft);
    return !input.Touches().empty() && input.Touches().front().phase == Touch::Phase::Began;
}
}  // namespace

void BattleCamera::SetControllerStates() {
    _isMouseControlled = DeviceSettings::MOUSE_CONTROL.IsOn();
    if (_isMouseControlled) Input::Current().onSourcesUpdate.Add(On<&BattleCamera::InputSourceUpdateHandler>(this));
    ChooseInputController();
}

/// Also in the middle of a battle, as a gamepad may come, or fall asleep.
void BattleCamera::ChooseInputController() {
    _joystickConnected = HasConnectedJoystick();
    if (_joystickConnected) _currentInputController = &_joystickInputControllerState;
    else if (_isMouseControlled) _currentInputController = &_mouseInputControllerState;
    else _currentInputController = &_touchInputControllerState;
}

// With a gamepad at rest, a finger can still steer.
float BattleCamera::CameraXAxis() const {
    const float value = _currentInputController->XAxis();
    return _joystickConnected && Approximately(value, 0) ? BesideGamepad(_touchInputControllerState).x : value;
}

float BattleCamera::CameraYAxis() const {
    const float value = _currentInputController->YAxis();
    return _joystickConnected && Approximately(value, 0) ? BesideGamepad(_touchInputControllerState).y : value;
}

void BattleCamera::CheckJoystickZoomBtn() {
    if (BattleSettings::OnScreen() || StatTable::OnScreen()) return;
    if (!Novaru::Input::GetButtonDown("Zoom") && !Input::Current().WentDown(Key::MouseRight)) return;
    if (!IsZoomed()) return ZoomIn();
    ZoomOut();
    if (_vehicleInView) _vehicleInView->ResetGunPosition();
}

/// Lets the left mouse button fire, except while the cursor is free for pointing. A press that began then, or before
/// it, does not fire afterwards.
void BattleCamera::InputSourceUpdateHandler() {
    const Input& input = Input::Current();
    const bool isPlaying = _myVehicle && !IsInState(_offState);
    const bool isPointing = CursorManager::IsGUIOnScreen() || CursorManager::UnlockButtonIsDown();
    _isMouseFiring =
        isPlaying && !isPointing && input.IsHeld(Key::MouseLeft) && (_isMouseFiring || input.WentDown(Key::MouseLeft));
    if (CustomController* controller = Novaru::Input::TouchController())
        controller->SetButton("BattleMouseLeftBtn", _isMouseFiring);
}

/// Who fires on as he dies still sees his killer: his clicks show another soldier only once he means that.
void BattleCamera::CheckSpectatorTap() const {
    if (!_myVehicle || _myVehicle->IsAlive() || !WasScreenTapped()) return;
    if (_killerShownAt > 0 && ui::Hand::LastPress().IsFor(_killerShownAt))
        Dispatcher::Send(EventId::SwitchToAnotherVeh);
}

// ---- turning

void BattleCamera::OnBattleSettingsApplied() {
    _sensitivity = LEAST_SENSITIVITY + SENSITIVITY_RANGE * BattleSettings::TurretRotationSensitivity();
}

void BattleCamera::ReadStickyAim() {
    _stickyAimEnabled = platform::Device().IsHandheld() && DeviceSettings::STICKY_AIM.IsOn();
}

void BattleCamera::RotateCamera(float zoomQualifier) {
    ChooseInputController();
    if (const auto* soldier = dynamic_cast<const SoldierController*>(_myVehicle.Get()); soldier && soldier->AutoMode())
        return FollowAim(*soldier);
    if (!JoystickController::CanAct() || CursorManager::UnlockButtonIsDown() || CursorManager::WasJustLocked()) return;
    const float degrees =
        _currentInputController->SensitivityQualifier() * zoomQualifier * _sensitivity * SensForStickyAim();
    const glm::vec2 turn = degrees * glm::vec2(CameraXAxis(), -CameraYAxis());
    if (turn != glm::vec2(0) && _myVehicle) _myVehicle->MarkActivity();
    _rig->Turn(turn.x, turn.y);
}

/// Turns the view smoothly to where a brain aims the soldier.
void BattleCamera::FollowAim(const VehicleController& soldier) {
    if (soldier.IsDead()) return;
    const glm::vec3 weapon = soldier.WeaponPosition();
    const glm::vec3 aim = weapon + Normalized(soldier.CamSightPoint() - weapon) * FOLLOWED_AIM_DISTANCE;
    const SceneObject& lens = CamTransform();
    const glm::vec3 now = ToEuler(lens.WorldRotation()), goal = ToEuler(LookRotation(aim - lens.WorldPosition()));
    const float share = 1 - std::exp(-float(Time().delta) / FOLLOWED_AIM_SECONDS);
    _rig->Turn(DeltaAngle(now.y, goal.y) * share, DeltaAngle(now.x, goal.x) * share);
}

/// On a hand-held device the view turns more slowly while the aim rests on a target.
float BattleCamera::SensForStickyAim() const {
    if (!_stickyAimEnabled || !_myVehicle) return sensForStickyAim;
    return _myVehicle->TargetAimed() && !_myVehicle->IsReloading() ? STICKY_AIM_SLOWDOWN : 1;
}
