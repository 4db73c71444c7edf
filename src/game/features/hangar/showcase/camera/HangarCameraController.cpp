/*
 * Ties the hangar camera to the pages, the shown unit and the player's touches. Messages and
 * module clicks choose the state, and the states call back to read a swipe, ease the speed and
 * turn the item. Two speeds drive the item: the present one, and the idle one towards which it
 * drifts. The weapon shop borrows the same camera and wrapper; _saved holds their former places
 * meanwhile and also marks that the framing is on, so each start needs its end before the next
 * start.
 */
#include "game/features/hangar/showcase/camera/HangarCameraController.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/hangar/showcase/camera/HangarItemRotation.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/project/IGameScene.h"
#include "game/ui/elements/TouchableAreaChanger.h"
#include "game/ui/pages/GUIPager.h"

using namespace engine;
using namespace Novaru::Global::Messages;

RECORD(HangarCamModuleApproachingState::Limits, maxDegreesDelta, maxDistanceDelta, minCamApproachTime,
       maxCamApproachTime, backToOrbitApproachTime, approximationTolerance);
COMPONENT(HangarCameraController, _cam, _weaponsPoint, _topPanel, _swipeSpeedQualifier, _defaultRotationSpeed,
          _defaultRotationInWeaponShop, _setShopWeaponAngle, _weaponShopCamPos, _approach);

namespace {
constexpr std::string_view WEAPON_SHOP = "DecalShop";
// An offset added to the soldier's place, not a place itself.
constexpr glm::vec3 OUT_OF_SIGHT{-10000, 0, 0};

SceneObject* ModelInView() {
    const auto& unit = Shop::VehicleInView;
    return unit && unit->HangarVehicle ? &unit->HangarVehicle->Owner() : nullptr;
}

/// The right panel's column of buttons; null while it is hidden.
const SceneObject* RightColumn() {
    const auto* column = RightPanel::Instance ? RightPanel::Instance->Owner().GetBelow<ui::ScrollArea>() : nullptr;
    return column && column->Owner().IsActiveInScene() ? &column->Owner() : nullptr;
}
}  // namespace

void HangarCameraController::OnWake() {
    Instance = this;
    // As a child of this object the camera follows its turns and moves, and its own position is
    // only the offset from it.
    _cam->SetParent(Owner());
    _cam->LookAt(Owner().WorldPosition());
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<AfterHangarInitMessage>().Subscribe(On<&HangarCameraController::OnHangarStarted>(this));
    broker.Receive<PageChangedMessage>().Subscribe(On<&HangarCameraController::OnPageChanged>(this));
    broker.Receive<HangarUnitGeometryLoadedMessage>().Subscribe(On<&HangarCameraController::OnUnitShown>(this));
    broker.Receive<TouchableAreaChangedMessage>().Subscribe(On<&HangarCameraController::UpdateTouchableArea>(this));
    broker.Receive<ResolutionChangedMessage>().Subscribe(On<&HangarCameraController::UpdateTouchableArea>(this));
}

void HangarCameraController::OnHangarStarted() {
    // Records the orbit to which a flight back returns, so it must run while the wrapper and the
    // camera still stand there.
    movingBackState.defCamWrapperPosition = Owner().WorldPosition();
    movingBackState.camInitialZ = _cam->Position().z;
    _idleRotationSpeed = _defaultRotationSpeed;
    _screen->isCursorLocked = false;
}

void HangarCameraController::OnPageChanged(const PageChangedMessage& message) {
    BecomeIdle();
    // An open framing ends before another starts, even if the weapon shop follows itself;
    // otherwise the soldier's place out of sight would be saved as its real one.
    if (_saved) EndWeaponShopFraming();
    if (message.ActivePageName == WEAPON_SHOP) StartWeaponShopFraming();
}

bool HangarCameraController::CanMoveOnTouch() const {
    const GUIPager::Page* page = GUIPager::ActivePage();
    return page && page->Shows<TouchableAreaChanger>();
}

void HangarCameraController::BecomeIdle() {
    if (CanMoveOnTouch()) SetState(idleState);
    else SetState(idleWithoutControlState);
}

void HangarCameraController::SetState(HangarCamState& state) {
    // A refused request is dropped, not queued. The moving-back state makes up for a missed page
    // change by calling BecomeIdle on arrival, which looks at the page of that moment.
    if (!_currentCamState->CanChangeState()) return;
    _currentCamState = &state;
    state.OnStateChange();
}

void HangarCameraController::OnModuleClicked(Novaru::Core::UnitsData::Common::ModuleType moduleInView) {
    const auto* camParams = ModelInView() ? ModelInView()->Get<HangarVehicleCamParams>() : nullptr;
    const CameraLookPoints* camLookPoints = camParams ? camParams->CameraLookPoints() : nullptr;
    const CamLookPoint* point = camLookPoints ? camLookPoints->Of(moduleInView) : nullptr;
    if (!point) return;
    // Copied before SetState, because OnStateChange reads it at once.
    moduleApproachingState.camLookPoint = *point;
    SetState(moduleApproachingState);
}

// ---- swipes

void HangarCameraController::UpdateTouchableArea() {
    const ui::Canvas* canvas = IGameScene::Hangar ? IGameScene::Hangar->GuiCamera() : nullptr;
    if (!canvas || !MenuController::Instance || !MenuController::Instance->bottomGuiPanel) return;
    // Starts with the whole canvas and cuts a side for each panel found: a right column whose left
    // edge is at 1700 sets max.x to 1700. A missing panel leaves its side at the canvas's edge,
    // but without the bottom panel the previous area is kept.
    _touchableArea = ui::RectOf(canvas->Owner());
    if (const SceneObject* scores = ScoresController::Instance ? ScoresController::Instance->MainBackground() : nullptr)
        _touchableArea.min.x = ui::RectOf(*scores).max.x;
    if (const SceneObject* column = RightColumn()) _touchableArea.max.x = ui::RectOf(*column).min.x;
    if (const SceneObject* topPanel = canvas->Owner().Below(_topPanel))
        _touchableArea.max.y = ui::RectOf(*topPanel).min.y;
    _touchableArea.min.y = ui::RectOf(*MenuController::Instance->bottomGuiPanel).max.y;
}

void HangarCameraController::ReadSwipe() {
    if (_input->Touches().size() != 1 || _touchableArea.IsEmpty()) return;
    const Touch& touch = _input->Touches().front();
    if (touch.phase != Touch::Phase::Held || !_touchableArea.Holds(_screen->ToInterface(touch.position))) return;
    // Pixels become interface units, so a swipe over the same share of the screen gives the same
    // speed at any resolution. On a screen half the native width, 10 pixels count as 20.
    _rotationSpeed =
        touch.moved.x * ui::Interface::NATIVE_SIZE.x / float(_screen->Width()) * float(_swipeSpeedQualifier);
    // The idle spin keeps the swipe's direction. A finger held still gives speed 0, which counts
    // as not negative.
    _idleRotationSpeed = _rotationSpeed >= 0 ? DefaultSpeed() : -DefaultSpeed();
}

void HangarCameraController::EaseSpeed() {
    // Closes a share of the gap equal to the frame's seconds: from 100 towards 10, a frame of 0.02
    // s gives 98.2.
    _rotationSpeed = Lerp(_rotationSpeed, _idleRotationSpeed, float(Time().delta));
}

void HangarCameraController::TurnItem() const {
    if (HangarItemRotation::Instance) HangarItemRotation::Instance->Rotate(_rotationSpeed);
}

// The item starts again from a standstill and EaseSpeed brings it up to speed; the direction of
// the last swipe is forgotten.
void HangarCameraController::RestartSpin() {
    _rotationSpeed = 0;
    _idleRotationSpeed = DefaultSpeed();
}

// ---- the weapon shop

/// A unit whose installation is answered late may come onto the stand while the weapon shop is open.
void HangarCameraController::OnUnitShown() {
    if (!_saved) return;
    // The first call puts the former model back, the second saves and moves the one now in view.
    EndWeaponShopFraming();
    StartWeaponShopFraming();
}

void HangarCameraController::StartWeaponShopFraming() {
    HangarWeaponsHolder::Instance->ReleaseWeapon();
    SceneObject* soldier = ModelInView();
    // The places are saved before any of them changes. The soldier's is its local position,
    // whereas the shift below is made in world space.
    _saved = {soldier, soldier ? soldier->Position() : glm::vec3(0), _cam->Position(), Owner().Place()};
    if (soldier) soldier->SetWorldPosition(soldier->WorldPosition() + OUT_OF_SIGHT);
    Owner().SetAngles({0, _setShopWeaponAngle, 0});
    Owner().SetWorldPosition(_weaponsPoint->WorldPosition());
    _cam->SetPosition(_weaponShopCamPos);
    RestartSpin();
    _messageBrokerHangar->Publish(Novaru::LightSwitchMessage{true});
}

void HangarCameraController::EndWeaponShopFraming() {
    // Takes the saved places and clears _saved in one step. It must hold a value here, which both
    // callers check first.
    const SavedFraming saved = *std::exchange(_saved, std::nullopt);
    if (saved.soldier) saved.soldier->SetPosition(saved.soldierPosition);
    Owner().SetPlace(saved.wrapper);
    _cam->SetPosition(saved.camPosition);
    RestartSpin();
    HangarWeaponsHolder::Instance->TakeWeapon();
    _messageBrokerHangar->Publish(Novaru::LightSwitchMessage{false});
}
