#include "game/features/battle/camera/BattleCamera.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/maps/Map.h"
#include "game/features/battle/maps/MapParticles.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/Input.h"
#include "platform/Device.h"

using namespace engine;
using Novaru::LiteralKeys::Tag;

COMPONENT(BattleCamera);

namespace {
constexpr int BEFORE_THE_BATTLE = Dispatcher::NORMAL_PRIORITY - 1, AFTER_THE_BATTLE = Dispatcher::NORMAL_PRIORITY + 1;
constexpr float FOV_TOLERANCE = .1f;  // degrees

/// Some phones report their fingerprint sensor as a gamepad.
bool HasConnectedJoystick() {
    return std::ranges::any_of(Input::Current().gamepads, [](const std::string& name) { return name != "uinput-fpc"; });
}

/// The swipe in a gamepad's units, so that it turns the view as far as it does without one.
glm::vec2 BesideGamepad(const TouchInputController& swipe) {
    return glm::vec2(swipe.XAxis(), swipe.YAxis()) * swipe.SensitivityQualifier();
}
}  // namespace

float BattleCamera::DefaultCamFOV() const { return _tuning->defaultCamFOV; }
float BattleCamera::ZoomedCamFOV() const { return _tuning->zoomedCamFOV; }
float BattleCamera::TurretIndicationZoomSqrDist() const { return _tuning->turretIndicationZoomSqrDist; }

void BattleCamera::LaunchAwakeSequence(HumanCamera& tuning) {
    Instance = this;
    _tuning = &tuning;
    _crane = tuning.crane;
    _cam = _crane->GetBelow<Camera>();
    SetControllerStates();
    Subscribe();
    SetLayerCulling();
}

void BattleCamera::SetControllerStates() {
    _isMouseControlled = Preferences::Current().GetInt("MouseControl", !platform::Device().IsHandheld()) == 1;
    _joystickConnected = HasConnectedJoystick();
    if (_joystickConnected) _currentInputController = &_joystickInputControllerState;
    else if (_isMouseControlled) _currentInputController = &_mouseInputControllerState;
}

void BattleCamera::Subscribe() {
    using enum EventId;
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleCamera::TakeMyVehicle>(this), BEFORE_THE_BATTLE);
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleCamera::SwitchToMyVehicle>(this), AFTER_THE_BATTLE);
    Dispatcher::Subscribe(MyTankRespawned, On<&BattleCamera::SwitchToMyVehicle>(this), AFTER_THE_BATTLE);
    Dispatcher::Subscribe(TankLeftTheGame, On<&BattleCamera::OnVehicleLeft>(this));
    Dispatcher::Subscribe(TankKilled, On<&BattleCamera::OnVehicleKilled>(this));
    Dispatcher::Subscribe(BattleEnd, On<&BattleCamera::OnBattleEnd>(this));
    Dispatcher::Subscribe(SquadBattleEnd, On<&BattleCamera::OnBattleEnd>(this));
    if (_isMouseControlled) Input::Current().onSourcesUpdate.Add(On<&BattleCamera::InputSourceUpdateHandler>(this));
}

void BattleCamera::SetLayerCulling() const {
    for (const auto& [name, distance] : _tuning->cullingProperties)
        if (const int layer = Layers::Named(name); layer >= 0) _cam->SetCullDistance(layer, distance);
}

void BattleCamera::OnLateFrame() { _currentState->CameraMotion(); }

void BattleCamera::SetState(CameraState& state) {
    if (IsInState(state) || IsInState(_offState)) return;
    _currentState = &state;
    state.OnStateChanged();
}

// ---- the player's input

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

/// Lets the left mouse button fire, except while the cursor is free for pointing.
void BattleCamera::InputSourceUpdateHandler() const {
    const bool isPlaying = _myVehicle && !IsInState(_offState);
    const bool isPointing = CursorManager::IsGUIOnScreen() || CursorManager::UnlockButtonIsDown();
    if (CustomController* controller = Novaru::Input::TouchController())
        controller->SetButton("BattleMouseLeftBtn",
                              isPlaying && !isPointing && Input::Current().IsHeld(Key::MouseLeft));
}

// ---- whom it follows

void BattleCamera::TakeMyVehicle() {
    _myVehicle = _vehicleInView = BattleController::MyVehicle();
    ResetFOV();
    AddMapParticles();
}

void BattleCamera::AddMapParticles() const {
    if (!MapParticles::Instance) return;
    for (const Template& particles : MapParticles::Instance->CameraParticles()) particles.CloneTo(Owner());
    if (Map::Instance) _cam->SetFar(Map::Instance->CameraClippingDistance());
}

void BattleCamera::SwitchToMyVehicle() {
    if (!_myVehicle) return;
    _killer = nullptr;
    _vehicleInView = _myVehicle;
    SetVehicleVisible();
    ZoomOut();
}

void BattleCamera::OnVehicleKilled(const KillEvent& kill) {
    if (!IsInView(kill.victimId) || IsInState(_offState)) return;
    if (VehicleController* killer = BattleController::FindVehicle(kill.killerId)) _killer = killer;
    else if (VehicleController* other = FindWatchableUnit()) _killer = other;
    ZoomOut();
    ResetFOV();
    SwitchToKiller();
    SetState(_killerShowState);
}

/// A team battle shows a team-mate in the killer's place.
void BattleCamera::SwitchToKiller() {
    if (auto* next = BattleController::Instance->IsTeamMode() ? FindWatchableUnit() : _killer.Get())
        _vehicleInView = next;
}

bool BattleCamera::IsWatchable(const VehicleController& unit) const {
    if (!unit.IsAlive() || !unit.CameraEndPoint()) return false;
    return !BattleController::Instance->IsTeamMode() || (_myVehicle && unit.TeamId() == _myVehicle->TeamId());
}

VehicleController* BattleCamera::FindWatchableUnit() const {
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && IsWatchable(*unit)) return unit.Get();
    return nullptr;
}

bool BattleCamera::IsInView(int playerId) const { return _vehicleInView && _vehicleInView->PlayerId() == playerId; }

/// A unit that is out of the fight stays hidden.
void BattleCamera::ShowVehicle(bool isVisible) const {
    if (_vehicleInView) _vehicleInView->SetIsVisible(isVisible && _vehicleInView->IsAvailable());
}

void BattleCamera::MoveEyeInStatTable() const {
    if (_vehicleInView) StatTable::MarkWatched(_vehicleInView->PlayerId(), _vehicleInView->PlayerName());
}

void BattleCamera::OnBattleEnd() {
    SetState(_offState);
    ReturnToStart();
    StopAllRoutines();
    ZoomOut();
}

// ---- the lens

void BattleCamera::GoToInitialPlace() const {
    const SceneObject* place = Map::CameraInitialPlace();
    if (!place) return;
    Owner().SetWorldPosition(place->WorldPosition());
    Owner().SetWorldRotation(place->WorldRotation());
}

void BattleCamera::AnnounceZoom(bool isZoomed) const {
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(isZoomed));
}

void BattleCamera::ResetFOV() {
    _camFOV = DefaultCamFOV();
    _cam->SetFieldOfView(_camFOV);
}

void BattleCamera::SetFOV() {
    if (std::abs(_cam->FieldOfView() - _camFOV) < FOV_TOLERANCE) return;
    _cam->SetFieldOfView(SmoothDampAngle(_cam->FieldOfView(), _camFOV, _camFOVsmoothVelocity,
                                         _tuning->cameraZoomInOutSmoothTime, float(Time().delta)));
}

std::optional<float> BattleCamera::FindObstacle(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                                float distance) const {
    const auto hit = Physics::Current().SphereCast(origin, radius, direction, distance, _cameraCollisionMask,
                                                   _avoidsTriggers ? Triggers::Count : Triggers::Ignore);
    if (!hit || Tag::CompareTag(hit->collider->Owner(), Tag::Key::IgnoreCameraCollision)) return std::nullopt;
    return hit->distance;
}
