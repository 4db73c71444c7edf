#include "game/features/battle/camera/BattleCamera.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/features/battle/camera/marrowgate/BattleCameraMRG.h"
#include "game/features/battle/camera/vantorra/BattleCameraVTA.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/maps/Map.h"
#include "game/features/battle/maps/MapParticles.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;

RECORD(BattleCamera::LayerCulling, layer, distance);
COMPONENT(BattleCamera, cullingProperties, treesCullDistance, turretIndicationZoomSqrDist, defaultCamFOV, zoomedCamFOV,
          zoomSensitivityQualifier, sensForStickyAim, obstaclesAvoidanceSmoothTime, cameraZoomInOutSmoothTime,
          listCount, camRotateOffsetX, crane, lookPoint, camUITransform, pointWithoutObstacles, cameraCollider);

namespace {
constexpr int BEFORE_THE_BATTLE = Dispatcher::NORMAL_PRIORITY - 1, AFTER_THE_BATTLE = Dispatcher::NORMAL_PRIORITY + 1;
constexpr float NEAR_PLANE = .02f;
/// The space around a soldier from which he would fill half of the picture's height, and the room above his head. Once
/// hidden, he stays so for a little farther, so that he does not blink while the player turns beside a wall.
constexpr float SOLDIER_RADIUS = 1.05f, LEAVING_RADIUS = 1.2f, SOLDIER_HEIGHT = 2.7f;
/// The same of any other soldier who stands at the lens or behind it.
constexpr float OTHERS_RADIUS = .75f, BEFORE_LENS = .3f;

bool FillsPicture(const VehicleController& soldier, const SceneObject& lens, float radius) {
    const glm::vec3 offset = lens.WorldPosition() - soldier.Position();
    return std::hypot(offset.x, offset.z) < radius && offset.y > 0 && offset.y < SOLDIER_HEIGHT;
}

bool IsBefore(const VehicleController& soldier, const SceneObject& lens) {
    return glm::dot(soldier.Position() - lens.WorldPosition(), ProjectOnPlane(lens.Forward(), {0, 1, 0})) > BEFORE_LENS;
}

/// Shows or hides all of a soldier, or all but his forearms and his weapon.
void ShowBody(SceneObject& part, bool isShown, bool withHands) {
    if (!withHands && (part.Name() == "leftForearm" || part.Name() == "rightForearm" || part.Name() == "weaponMount"))
        return;
    if (auto* renderer = part.Get<MeshRenderer>()) renderer->SetEnabled(isShown);
    for (SceneObject* child : part.Children()) ShowBody(*child, isShown, withHands);
}
}  // namespace

BattleCamera::BattleCamera() = default;
BattleCamera::~BattleCamera() = default;

void BattleCamera::OnWake() {
    Instance = this;
    _cam = crane->GetBelow<Camera>();
    if (GameIdentity::IsGame(GameIdentity::Game::Vantorra)) _rig = std::make_unique<BattleCameraVTA>(*this, *_profile);
    else _rig = std::make_unique<BattleCameraMRG>(*this);
    SetControllerStates();
    Subscribe();
    SetLayerCulling();
}

void BattleCamera::Subscribe() {
    using enum EventId;
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleCamera::TakeMyVehicle>(this), BEFORE_THE_BATTLE);
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleCamera::SwitchToMyVehicle>(this), AFTER_THE_BATTLE);
    Dispatcher::Subscribe(MyTankRespawned, On<&BattleCamera::MyTankRespawned>(this));
    Dispatcher::Subscribe(MyTankRespawned, On<&BattleCamera::SwitchToMyVehicle>(this), AFTER_THE_BATTLE);
    Dispatcher::Subscribe(TankLeftTheGame, On<&BattleCamera::OnVehicleLeft>(this));
    Dispatcher::Subscribe(TankKilled, On<&BattleCamera::OnVehicleKilled>(this));
    Dispatcher::Subscribe(SelfStartBurstFire, On<&BattleCamera::OnBurstStarted>(this));
    Dispatcher::Subscribe(SelfStopBurstFire, On<&BattleCamera::OnBurstStopped>(this));
    Dispatcher::Subscribe(SwitchToAnotherVeh, On<&BattleCamera::ForceSwitchToAnotherVehicle>(this));
    Dispatcher::Subscribe(BattleSettingsSubmited, On<&BattleCamera::OnBattleSettingsApplied>(this));
    Dispatcher::Subscribe(BattleEnd, On<&BattleCamera::OnBattleEnd>(this));
    Dispatcher::Subscribe(SquadBattleEnd, On<&BattleCamera::OnBattleEnd>(this));
}

void BattleCamera::SetLayerCulling() const {
    const auto cull = [this](std::string_view name, float distance) {
        if (const int layer = Layers::Named(name); layer >= 0) _cam->SetCullDistance(layer, distance);
    };
    for (const auto& [name, distance] : cullingProperties) cull(name, distance);
    cull("Trees", treesCullDistance);
}

void BattleCamera::OnStart() {
    GoToInitialPlace();
    CamTransform().SetPlace({});
}

void BattleCamera::OnLateFrame() {
    _currentState->CameraMotion();
    HideSoldiersAroundLens();
    CheckSpectatorTap();
}

// ---- its states

void BattleCamera::SetState(CameraState& state) {
    if (IsInState(state) || IsInState(_offState)) return;
    _currentState = &state;
    state.OnStateChanged();
}

void BattleCamera::ZoomIn() {
    if (IsZoomed() || IsInState(_offState) || !_rig->BeginZoom()) return;
    _rig->SetTargetFOV(zoomedCamFOV);
    SetState(_zoomedState);
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(true));
}

void BattleCamera::ZoomOut() {
    _rig->SetTargetFOV(defaultCamFOV);
    _rig->EndZoom();
    SetState(_regularState);
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(false));
}

void BattleCamera::ReloadZoomOut() {
    if (IsZoomed() && _rig->traits.endsZoomToReload) ZoomOut();
}

void BattleCamera::ReturnToStart() {
    _rig->ResetFOV();
    GoToInitialPlace();
    Crane().SetPlace({});
    CamTransform().SetPlace({});
}

void BattleCamera::GoToInitialPlace() const {
    const SceneObject* place = Map::CameraInitialPlace();
    if (!place) return;
    Owner().SetWorldPosition(place->WorldPosition());
    Owner().SetWorldRotation(place->WorldRotation());
}

void BattleCamera::OnBattleEnd() {
    SetState(_offState);
    ReturnToStart();
    ZoomOut();
}

// ---- the own unit

void BattleCamera::TakeMyVehicle() {
    _myVehicle = _vehicleInView = BattleController::MyVehicle();
    _rig->ResetFOV();
    _rig->OnMyVehicleReady();
    _cam->SetNear(NEAR_PLANE);
    AddMapParticles();
    ReadStickyAim();
}

void BattleCamera::AddMapParticles() const {
    if (!MapParticles::Instance) return;
    for (const Template& particles : MapParticles::Instance->CameraParticles()) particles.CloneTo(Owner());
    if (Map::Instance) _cam->SetFar(Map::Instance->CameraClippingDistance());
}

void BattleCamera::MyTankRespawned() {
    _rotation.Reset();
    _rig->JumpForAMoment();
    _rig->OnMyVehicleReady();
}

void BattleCamera::SwitchToMyVehicle() {
    if (!_myVehicle) return;
    StopCalling(On<&BattleCamera::ShowKiller>(this));
    _killer = nullptr;
    _vehicleInView = _myVehicle;
    SetVehicleVisible();
    ZoomOut();
    TakeOverVehicle();
}

// ---- the units that it follows

bool BattleCamera::IsInView(int playerId) const { return _vehicleInView && _vehicleInView->PlayerId() == playerId; }

void BattleCamera::OnVehicleLeft(int playerId) {
    const auto& parksFor = _rig->traits.parksForOwnUnitOnly ? _myVehicle : _vehicleInView;
    if (parksFor && parksFor->PlayerId() == playerId) {
        ReturnToStart();
        SetState(_startState);
    } else if (_rig->traits.parksForOwnUnitOnly && _myVehicle && IsInState(_killerShowState)) {
        OnVehicleKilled({playerId, _myVehicle->PlayerId()});
    }
}

void BattleCamera::OnVehicleKilled(const KillEvent& kill) {
    if (!IsInView(kill.victimId) || IsInState(_offState)) return;
    if (VehicleController* killer = BattleController::FindVehicle(kill.killerId)) _killer = killer;
    else if (const auto units = WatchableUnits(); !units.empty()) _killer = units.front();
    ZoomOut();
    _rig->ResetFOV();
    if (_myVehicle && IsInView(_myVehicle->PlayerId())) LookAtBody();
    else ShowKiller();
}

void BattleCamera::LookAtBody() {
    _killerShownAt = 0;
    CallLater(On<&BattleCamera::ShowKiller>(this), SECONDS_WITH_BODY);
}

void BattleCamera::ShowKiller() {
    if (IsInState(_offState)) return;
    _killerShownAt = Time().unscaled;
    SwitchToKiller();
    SetState(_killerShowState);
    StatTable::ComeInAfterDeath();
}

/// A team battle shows a team-mate in the killer's place.
void BattleCamera::SwitchToKiller() {
    if (!BattleController::Instance->IsTeamMode()) {
        if (_killer) _vehicleInView = _killer;
    } else if (const auto units = WatchableUnits(); !units.empty()) {
        _vehicleInView = units.front();
    }
    TakeOverVehicle();
}

void BattleCamera::TakeOverVehicle() {
    OnVehicleSwitch();
    if (_vehicleInView) _rig->TakeOver(*_vehicleInView);
}

void BattleCamera::OnVehicleSwitch() {
    const VehicleController* unit = VehicleInView();
    if (!unit || !unit->CameraEndPoint() || !unit->IsAlive()) return ForceSwitchToAnotherVehicle();
    Owner().SetWorldPosition(unit->CameraEndPoint()->WorldPosition());
    _rig->PlaceBehindVehicle();
    MoveEyeInStatTable();
}

void BattleCamera::ForceSwitchToAnotherVehicle() {
    if (!_myVehicle || _myVehicle->IsAlive() || IsInState(_offState)) return;
    const std::vector<VehicleController*> candidates = WatchableUnits();
    if (candidates.empty()) return;

    VehicleController* next = &_rotation.GiveMeNextVehicle(candidates);
    // Skips the unit that is watched already, so that each tap changes the view.
    while (candidates.size() > 1 && IsInView(next->PlayerId())) next = &_rotation.GiveMeNextVehicle(candidates);
    if (IsInView(next->PlayerId())) return;
    _vehicleInView = next;
    OnVehicleSwitch();
    SetState(_killerShowState);  // it has parked if the last watched unit left the game
}

void BattleCamera::OnBurstStarted(const BurstEvent& burst) {
    if (IsInView(burst.playerId)) _rig->OnBurst(true);
}

void BattleCamera::OnBurstStopped(const BurstEvent& burst) {
    if (IsInView(burst.playerId)) _rig->OnBurst(false);
}

std::vector<VehicleController*> BattleCamera::WatchableUnits() const {
    const bool isTeamMode = BattleController::Instance->IsTeamMode();
    std::vector<VehicleController*> units;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && unit->IsAlive() && unit->CameraEndPoint() &&
            (!isTeamMode || (_myVehicle && unit->TeamId() == _myVehicle->TeamId())))
            units.push_back(unit.Get());
    return units;
}

void BattleCamera::MoveEyeInStatTable() const {
    if (_vehicleInView) StatTable::MarkWatched(_vehicleInView->PlayerId(), _vehicleInView->PlayerName());
}

/// A unit that is out of the fight stays hidden.
void BattleCamera::ShowVehicle(bool isVisible) const {
    if (_vehicleInView) _vehicleInView->SetIsVisible(isVisible && _vehicleInView->IsAvailable());
}

/// In a corner the walls push the lens into the soldier, who would then fill the picture: only his hands and what they
/// hold are drawn there. Of others who come up behind him nothing is drawn.
void BattleCamera::HideSoldiersAroundLens() {
    const SceneObject& lens = CamTransform();
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!unit) continue;
        const auto hidden = std::ranges::find(_hiddenUnits, unit);
        const bool wasHidden = hidden != _hiddenUnits.end(), isInView = unit.Get() == VehicleInView();
        const float radius = isInView ? (wasHidden ? LEAVING_RADIUS : SOLDIER_RADIUS) : OTHERS_RADIUS;
        if (unit->IsVisible() && FillsPicture(*unit, lens, radius) && (isInView || !IsBefore(*unit, lens))) {
            ShowBody(unit->Owner(), false, !isInView);  // in each frame, since he may have been shown anew
            if (!wasHidden) _hiddenUnits.push_back(unit);
        } else if (wasHidden) {
            ShowBody(unit->Owner(), unit->IsVisible(), true);
            _hiddenUnits.erase(hidden);
        }
    }
}

// ---- the lens

const glm::vec3& BattleCamera::DefaultCameraLocalPos() const { return _rig->DefaultCameraLocalPos(); }

void BattleCamera::SetCamDefaultPosition(float x, float y, float z) { _rig->SetCamDefaultPosition({x, y, z}); }
