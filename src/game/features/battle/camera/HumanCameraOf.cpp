#include "game/features/battle/camera/HumanCameraOf.h"

#include "engine/input/Input.h"
#include "game/features/battle/camera/HumanCamera.h"
#include "game/features/battle/camera/marrowgate/GroundCameraMRG.h"
#include "game/features/battle/camera/vantorra/GroundCameraVTA.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/events/Dispatcher.h"
#include "platform/Device.h"

using namespace engine;

namespace {
constexpr float NEAR_PLANE = .02f;
constexpr float LEAST_SENSITIVITY = .1f, SENSITIVITY_RANGE = 3;
constexpr float STICKY_AIM_SLOWDOWN = .35f;
constexpr float FOLLOWED_AIM_DISTANCE = 20, FOLLOWED_AIM_SECONDS = .2f;
constexpr double NO_SMOOTH_SECONDS = .1;
/// With his arms and his pack, and the room above his head from which he would fill the picture.
constexpr float SOLDIER_RADIUS = .55f, SOLDIER_HEIGHT = 2.7f;

bool IsInside(const VehicleController& soldier, const glm::vec3& point) {
    const glm::vec3 offset = point - soldier.Position();
    return std::hypot(offset.x, offset.z) < SOLDIER_RADIUS && offset.y > 0 && offset.y < SOLDIER_HEIGHT;
}

bool WasScreenTapped() {
    const Input& input = Input::Current();
    if (!platform::Device().IsHandheld()) return input.WentDown(Key::MouseLeft);
    return !input.Touches().empty() && input.Touches().front().phase == Touch::Phase::Began;
}
}  // namespace

template <class Ground> void HumanCameraOf<Ground>::LaunchAwakeSequence(HumanCamera& tuning) {
    Ground::LaunchAwakeSequence(tuning);
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, On<&HumanCameraOf::OnBattleSettingsApplied>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&HumanCameraOf::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, On<&HumanCameraOf::MyTankRespawned>(this));
    Dispatcher::Subscribe(EventId::SwitchToAnotherVeh, On<&HumanCameraOf::ForceSwitchToAnotherVehicle>(this));
}

template <class Ground> void HumanCameraOf<Ground>::OnMainTankAppeared() {
    this->Cam().SetNear(NEAR_PLANE);
    _stickyAimEnabled = platform::Device().IsHandheld() && Preferences::Current().GetInt("StickyAim", 1) == 1;
}

template <class Ground> void HumanCameraOf<Ground>::MyTankRespawned() {
    _rotation.Reset();
    this->_noSmooth = true;
    CallLater(On<&HumanCameraOf::TimerHandler>(this), NO_SMOOTH_SECONDS);
}

template <class Ground> void HumanCameraOf<Ground>::OnBattleSettingsApplied() {
    _sensitivity = LEAST_SENSITIVITY + SENSITIVITY_RANGE * BattleSettings::TurretRotationSensitivity();
}

template <class Ground> void HumanCameraOf<Ground>::OnLateFrame() {
    Ground::OnLateFrame();
    HideSoldierAroundLens();
    if (this->_myVehicle && !this->_myVehicle->IsAlive() && WasScreenTapped())
        Dispatcher::Send(EventId::SwitchToAnotherVeh);
}

/// In a corner the walls push the lens into the soldier, who would then fill the picture.
template <class Ground> void HumanCameraOf<Ground>::HideSoldierAroundLens() {
    VehicleController* unit = this->VehicleInView();
    const bool isInside = unit && IsInside(*unit, this->CamTransform().WorldPosition());
    if (_hiddenUnit && (_hiddenUnit.Get() != unit || !isInside)) {
        if (_hiddenUnit->IsAvailable() && !this->IsZoomed()) _hiddenUnit->SetIsVisible(true);
        _hiddenUnit = nullptr;
    }
    if (!isInside || !unit->IsVisible()) return;
    unit->SetIsVisible(false);
    _hiddenUnit = unit;
}

// ---- looking around

template <class Ground> void HumanCameraOf<Ground>::RotateCamera(float zoomQualifier) {
    if (const auto* soldier = dynamic_cast<const SoldierController*>(this->_myVehicle.Get());
        soldier && soldier->autoMode)
        return FollowAim(*soldier);
    if (!JoystickController::CanAct() || CursorManager::UnlockButtonIsDown() || CursorManager::WasJustLocked()) return;
    const float degrees =
        this->CurrentInputController().SensitivityQualifier() * zoomQualifier * _sensitivity * SensForStickyAim();
    Turn(degrees * this->CameraXAxis(), -degrees * this->CameraYAxis());
}

/// Turns the view smoothly to where a brain aims the soldier.
template <class Ground> void HumanCameraOf<Ground>::FollowAim(const VehicleController& soldier) {
    if (soldier.IsDead()) return;
    const glm::vec3 weapon = soldier.WeaponPosition();
    const glm::vec3 aim = weapon + Normalized(soldier.CamSightPoint() - weapon) * FOLLOWED_AIM_DISTANCE;
    const SceneObject& lens = this->CamTransform();
    const glm::vec3 now = ToEuler(lens.WorldRotation()), goal = ToEuler(LookRotation(aim - lens.WorldPosition()));
    const float share = 1 - std::exp(-float(Time().delta) / FOLLOWED_AIM_SECONDS);
    Turn(DeltaAngle(now.y, goal.y) * share, DeltaAngle(now.x, goal.x) * share);
}

/// On a hand-held device the view turns more slowly while the aim rests on a target.
template <class Ground> float HumanCameraOf<Ground>::SensForStickyAim() const {
    if (!_stickyAimEnabled || !this->_myVehicle) return this->_tuning->sensForStickyAim;
    return this->_myVehicle->targetAimed && !this->_myVehicle->isReloading ? STICKY_AIM_SLOWDOWN : 1;
}

/// The old pitch is made signed first, so that no flick is fast enough to come out at the other limit.
template <class Ground> float HumanCameraOf<Ground>::AddPitch(float pitch, float degrees) {
    return Clamp(DeltaAngle(0, pitch) + degrees, -VERT_MAX_ANGLE, VERT_MAX_ANGLE);
}

// ---- watching others

template <class Ground> void HumanCameraOf<Ground>::OnVehicleSwitch() {
    const VehicleController* unit = this->VehicleInView();
    if (!unit || !unit->CameraEndPoint() || !unit->IsAlive()) return ForceSwitchToAnotherVehicle();
    this->Owner().SetWorldPosition(unit->CameraEndPoint()->WorldPosition());
    PlaceBehindVehicle();
    this->MoveEyeInStatTable();
}

template <class Ground> void HumanCameraOf<Ground>::ForceSwitchToAnotherVehicle() {
    if (!this->_myVehicle || this->_myVehicle->IsAlive() || this->IsInState(this->_offState)) return;
    std::vector<VehicleController*> candidates;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && this->IsWatchable(*unit)) candidates.push_back(unit.Get());
    if (candidates.empty()) return;

    VehicleController* next = &_rotation.GiveMeNextVehicle(candidates);
    // No tap is lost on the one who is watched already.
    while (candidates.size() > 1 && this->IsInView(next->PlayerId())) next = &_rotation.GiveMeNextVehicle(candidates);
    if (this->IsInView(next->PlayerId())) return;
    this->_vehicleInView = next;
    OnVehicleSwitch();
    this->SetState(this->_killerShowState);  // it has parked if the last watched unit left the game
}

template class HumanCameraOf<GroundCameraMRG>;
template class HumanCameraOf<GroundCameraVTA>;
