#include "game/features/battle/hud/BattleGUI.h"

#include "engine/graphics/Camera.h"
#include "engine/interface/Ui.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/FireButtonBase.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/ui/indicators/IProgressBar.h"
#include "platform/Device.h"

using engine::On;
using MiscTools::SetObjectsActivity;

COMPONENT(BattleGUI, _objectsToHideWhenStatTableAppears, _objectsToHideOnExitToHangar, _objectsToActivateOnAwake,
          _objectsToDeactivateOnAwake, _allJoysticksGroup, _winTeamWrapper, _looseTeamWrapper, _gunSight2D,
          _lblStatusBar, _fireButtons, _targetLockedBar);

namespace {
constexpr float OUT_OF_VIEW = 10'000;
constexpr float STAT_TABLE_DELAY = .2f;
constexpr float HINT_SECONDS = 2;
/// The floating gun sight covers this share of its way in a frame, and jumps when the way is longer than the reach.
constexpr float GUN_SIGHT_EASING = .1f, GUN_SIGHT_EASING_REACH = 200;

void ShowOverlay(bool isShown) {
    NovaruSplashScreen::SetActive(isShown, isShown);
    NovaruSplashScreen::SetActiveWaitingIndicator(isShown);
}
}  // namespace

IProgressBar* BattleGUI::TargetLockedBar() const { return _targetLockedBar.Get(); }

bool BattleGUI::IsTargetPlatformForShowingJoysticks() {
    return platform::Device().IsHandheld() && !SocialSettings::IsWebPlatform();
}

bool BattleGUI::IsWindowOnScreen() { return StatTable::OnScreen() || BattleSettings::OnScreen(); }

std::map<ShellType, engine::Ref<FireButtonBase>> BattleGUI::FireButtons() {
    std::map<ShellType, engine::Ref<FireButtonBase>> buttons;
    if (Instance)
        for (const auto& button : Instance->_fireButtons) buttons[button->Type()] = button;
    return buttons;
}

ui::Canvas* BattleGUI::GuiCamera() const { return Owner().Get<ui::Canvas>(); }

void BattleGUI::OnInjected() {
    Instance = this;
    IGameScene::Battle = this;
}

void BattleGUI::OnWake() {
    SetObjectsActivity(_objectsToActivateOnAwake, true);
    SetObjectsActivity(_objectsToDeactivateOnAwake, false);

    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleGUI::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::OnExitToHangar, On<&BattleGUI::OnExitToHangar>(this));
    Dispatcher::Subscribe(EventId::BattleEnd, On<&BattleGUI::ParkGunSight>(this));
    Dispatcher::Subscribe(EventId::SquadBattleEnd, On<&BattleGUI::ParkGunSight>(this));
    Dispatcher::Subscribe(EventId::TeamWin, On<&BattleGUI::OnTeamWin>(this));
    Dispatcher::Subscribe(EventId::MassRespawn, On<&BattleGUI::OnMassRespawn>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, On<&BattleGUI::HideBanners>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&BattleGUI::OnStatTableChangeVisibility>(this));
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibility,
                          On<&BattleGUI::OnBattleSettingsChangeVisibility>(this));
    Dispatcher::Subscribe(EventId::OnBattleSettingsChangeVisibilityAndQuit, On<&BattleGUI::OnBattleSettingsQuit>(this));
}

void BattleGUI::OnStart() {
    _gunSight2D->SetActive(false);
    ParkGunSight();
    SetStatusText(Localizer::Instance->GetText("ConnectionTry"));
    SetObjectsActivity(_objectsToHideWhenStatTableAppears, false);
    SetObjectsActivity(_objectsToHideOnExitToHangar, false);
    if (!IsTargetPlatformForShowingJoysticks()) HideJoysticks();
    ShowOverlay(false);
}

void BattleGUI::HideJoysticks() {
    for (const auto& control : _allJoysticksGroup)
        if (control) control->SetWorldPosition(control->WorldPosition() + OUT_OF_VIEW);
}

void BattleGUI::SetStatusText(const std::string& text) {
    if (!Instance) return;
    Instance->_lblStatusBar->SetText(text);
    Instance->_lblStatusBar->Owner().SetActive(!text.empty() && !StatTable::OnScreen());
}

void BattleGUI::ShowHint(std::string_view key) {
    if (!Instance) return;
    SetStatusText(Localizer::Instance->GetText(key));
    const auto hide = engine::On<&BattleGUI::HideHint>(Instance.Get());
    engine::StopCalling(hide);
    engine::CallLater(hide, HINT_SECONDS);
}

void BattleGUI::HideGunSight() { Instance->ParkGunSight(); }

void BattleGUI::ParkGunSight() { _gunSight2D->SetPosition({0, -OUT_OF_VIEW, 0}); }

void BattleGUI::ShowGunSightForWorld(const glm::vec3& point, bool alwaysVisible) {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    glm::vec2 viewport(camera->WorldToViewport(point));
    if (BattleCamera::Instance && BattleCamera::Instance->IsZoomed()) viewport.y = .5f;

    engine::SceneObject& sight = *Instance->_gunSight2D;
    const glm::vec3 now = sight.WorldPosition();
    const glm::vec3 goal((viewport - .5f) * Instance->_interface->Size(), 0);
    const bool glides = !alwaysVisible && glm::distance(now, goal) <= GUN_SIGHT_EASING_REACH;
    sight.SetWorldPosition(glides ? glm::mix(now, goal, GUN_SIGHT_EASING) : goal);
}

void BattleGUI::OnMainTankAppeared() {
    SetObjectsActivity(_objectsToHideWhenStatTableAppears, true);
    SetObjectsActivity(_objectsToHideOnExitToHangar, true);
    Dispatcher::Send(EventId::BattleGUIIntialized);
}

void BattleGUI::OnExitToHangar() {
    SetObjectsActivity(_objectsToHideOnExitToHangar, false);
    ShowOverlay(true);
}

void BattleGUI::OnTeamWin(int teamId) {
    if (const VehicleController* own = BattleController::MyVehicle())
        (own->TeamId() == teamId ? _winTeamWrapper : _looseTeamWrapper)->SetActive(true);
}

void BattleGUI::OnMassRespawn() {
    const VehicleController* own = BattleController::MyVehicle();
    if (own && own->Armor() >= 1 && !BattleController::Instance->IsTeamMode()) _winTeamWrapper->SetActive(true);
}

void BattleGUI::HideBanners() {
    _winTeamWrapper->SetActive(false);
    _looseTeamWrapper->SetActive(false);
}

void BattleGUI::OnStatTableChangeVisibility(bool isShown) {
    _ignoreBattleSettingsDisappearance = isShown;
    FollowStatTable(isShown);
    SetStatusText(std::string(_lblStatusBar->Text()));
}

/// The settings may have opened meanwhile, in the table's place.
engine::Routine BattleGUI::FollowStatTable(bool isShown) {
    co_await engine::Seconds(STAT_TABLE_DELAY);
    SetObjectsActivity(_objectsToHideWhenStatTableAppears, !isShown && !BattleSettings::OnScreen());
}

void BattleGUI::OnBattleSettingsChangeVisibility(bool isShown) {
    if (isShown || !std::exchange(_ignoreBattleSettingsDisappearance, false))
        SetObjectsActivity(_objectsToHideWhenStatTableAppears, !isShown);
}

void BattleGUI::OnBattleSettingsQuit(bool isQuitting) {
    if (isQuitting) SetObjectsActivity(_objectsToHideWhenStatTableAppears, false);
}
