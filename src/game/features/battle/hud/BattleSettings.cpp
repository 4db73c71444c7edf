#include "game/features/battle/hud/BattleSettings.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/sound/VolumeSettings.h"

using engine::On;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

COMPONENT(BattleSettings, _wrapper, _camToTankDistanceScrollbar, _turretRotationSensitivityScrollbar,
          _backwardInversion, _camToTankDistanceCheckbox, OpenBattleSettings, OnClickReceiver);

namespace {
constexpr auto SENSITIVITY_KEY = "TurretRotationSensitivity", DISTANCE_KEY = "CamToTankScrollValue";
constexpr float DEFAULT_SENSITIVITY = .5f, DEFAULT_DISTANCE = .4f;
constexpr float CAM_DISTANCE_MULTIPLER = .9f, LEAST_DISTANCE_SHARE = .1f;

/// Vantorra has a check box in the place of the camera's distance slider.
bool HasDistanceCheckbox() { return GameIdentity::IsGame(Novaru::Identity::Game::Vantorra); }

float StoredShare(const engine::Preferences& preferences, const char* key, float otherwise) {
    const float value = preferences.GetFloat(key, otherwise);
    return std::isfinite(value) ? engine::Clamp01(value) : otherwise;
}
}  // namespace

void BattleSettings::OnInjected() {
    Instance = this;
    IVolumeControls::InBattle = this;
}

void BattleSettings::OnWake() {
    using enum EventId;
    _wrapper->SetActive(false);
    for (EventId id : {OnStatTableChangeVisibility, OnNotifierChangeVisibility, OnBattleChatCommandsChangeVisibility})
        Dispatcher::Subscribe(id, On<&BattleSettings::OnOtherWindow>(this));
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleSettings::OnMainTankAppeared>(this),
                          Dispatcher::NORMAL_PRIORITY + 1);
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        On<&BattleSettings::OnMessageBox>(this));

    _turretRotationSensitivity = StoredShare(*_preferences, SENSITIVITY_KEY, DEFAULT_SENSITIVITY);
    _camToTankScrollValue = StoredShare(*_preferences, DISTANCE_KEY, DEFAULT_DISTANCE);
    ShowControls();
}

void BattleSettings::ShowControls() {
    if (const auto& slider = _turretRotationSensitivityScrollbar) {
        slider->SetValue(_turretRotationSensitivity);
        slider->onChange.Add(On<&BattleSettings::SetTurretRotationSensitivity>(this));
    }
    if (const auto& slider = _camToTankDistanceScrollbar) {
        slider->SetValue(_camToTankScrollValue);
        slider->onChange.Add(On<&BattleSettings::OnChangeCamToTankDistance>(this));
        slider->Owner().SetActive(!HasDistanceCheckbox());
    }
    if (_camToTankDistanceCheckbox) {
        _camToTankDistanceCheckbox->SetOn(_profileInfo->camToTankDistanceCheckbox);
        _camToTankDistanceCheckbox->Owner().SetActive(HasDistanceCheckbox());
    }
    if (_backwardInversion) _backwardInversion->SetOn(_profileInfo->isInvert);
}

void BattleSettings::OnMainTankAppeared() {
    const engine::Ref<VehicleController> unit = BattleController::MyVehicle();
    if (const engine::SceneObject* point = unit->CameraPoint())
        _camToTankDefaultDistance = std::abs(unit->Owner().ToLocal(point->WorldPosition()).z);
    PlaceCamera();
    ApplyBattleSettings();
}

void BattleSettings::OnChangeCamToTankDistance() {
    _camToTankScrollValue = _camToTankDistanceScrollbar->Value();
    if (BattleController::MyVehicle()) PlaceCamera();
}

void BattleSettings::PlaceCamera() const {
    if (!BattleCamera::Instance) return;
    const glm::vec3 place = BattleCamera::Instance->DefaultCameraLocalPos();
    const float share = std::max(_camToTankScrollValue * CAM_DISTANCE_MULTIPLER, LEAST_DISTANCE_SHARE);
    BattleCamera::Instance->SetCamDefaultPosition(place.x, place.y, -_camToTankDefaultDistance * share);
}

void BattleSettings::ApplyBattleSettings() {
    _preferences->SetFloat(SENSITIVITY_KEY, _turretRotationSensitivity);
    if (!HasDistanceCheckbox()) _preferences->SetFloat(DISTANCE_KEY, _camToTankScrollValue);
    else if (_camToTankDistanceCheckbox) _profileInfo->camToTankDistanceCheckbox = _camToTankDistanceCheckbox->IsOn();
    _preferences->Save();
    if (_backwardInversion) _profileInfo->isInvert = _backwardInversion->IsOn();
    Dispatcher::Send(EventId::BattleSettingsSubmited);
}

float BattleSettings::SoundVolume() const {
    return _preferences->GetFloat(VolumeSettings::SOUND_VOLUME_KEY, VolumeSettings::DEFAULT_SOUND_VOLUME);
}

float BattleSettings::MusicVolume() const {
    return _preferences->GetFloat(VolumeSettings::MUSIC_VOLUME_KEY, VolumeSettings::DEFAULT_MUSIC_VOLUME);
}

void BattleSettings::SetActive(bool isShown) {
    if (!Instance) return;
    if (isShown) Instance->_wantToQuit = false;
    BattleSoundManager::PlayClick();
    if (OnScreen() && !isShown) Instance->ApplyBattleSettings();
    Instance->_wrapper->SetActive(isShown);
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibility, EventInfo_B(isShown));
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibilityAndQuit, EventInfo_B(Instance->_wantToQuit));
}

void BattleSettings::OnClickReceiver() {
    _wantToQuit = true;
    StatTable::OnExitToHangarClick();
}

void BattleSettings::OnOtherWindow(const EventInfo_B& isShown) {
    if (isShown.bool1 && OnScreen()) SetActive(false);
}

void BattleSettings::OnMessageBox(const MessageBoxChangeVisibilityMessage& message) {
    if (message.IsActive && OnScreen()) SetActive(false);
}
