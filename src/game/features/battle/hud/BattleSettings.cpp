/*
 * Carries the player's choices between the stored settings, the window's controls and the running
 * battle. Waking loads the view speed and camera distance into fields and fills the controls; from
 * then on those two sliders change their fields at once, while the check boxes are read only when
 * ApplyBattleSettings stores everything. That happens when the open window closes and also when
 * the main tank appears. Opening and closing both go through SetActive, which announces the change
 * by events.
 */
#include "game/features/battle/hud/BattleSettings.h"

#include "engine/sound/AudioMixer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/DeviceSettings.h"

using engine::On;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

COMPONENT(BattleSettings, _wrapper, _distanceRow, _btnBattleInterface, _soundVolumeScrollbar, _musicVolumeScrollbar,
          _camToTankDistanceScrollbar, _turretRotationSensitivityScrollbar, _voiceDisabled, _backwardInversion,
          _camToTankDistanceCheckbox, _battleInterfaceMenu, OpenBattleSettings, OnSubmitClick, OnCheckBoxClick,
          OpenButtonEditor, OnClickReceiver);

namespace {
constexpr float CAM_DISTANCE_MULTIPLER = .9f, LEAST_DISTANCE_SHARE = .1f;

/// Vantorra has a check box in the place of the camera's distance slider.
bool HasDistanceCheckbox() { return GameIdentity::IsGame(Novaru::Identity::Game::Vantorra); }

/// The announcer speaks only Russian.
bool HasVoice() { return Localizer::Instance->Language() == Localizer::LocalizationLanguage::Russian; }
}  // namespace

void BattleSettings::OnInjected() {
    Instance = this;
    IVolumeControls::InBattle = this;
    // SoundVolume and MusicVolume use this object without a check, so it has to exist before
    // anything asks for a volume or applies the settings.
    _volumeSettings = engine::MakeOwned<VolumeSettings>(&*_mixer, _soundVolumeScrollbar, _musicVolumeScrollbar);
    _volumeSettings->OnAwake();
}

void BattleSettings::OnWake() {
    using enum EventId;
    _wrapper->SetActive(false);
    Dispatcher::Subscribe({OnStatTableChangeVisibility, OnBattleChatCommandsChangeVisibility},
                          On<&BattleSettings::OnOtherWindow>(this));
    Dispatcher::Subscribe(MainTankAppeared, On<&BattleSettings::OnMainTankAppeared>(this),
                          Dispatcher::NORMAL_PRIORITY + 1);
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        On<&BattleSettings::OnMessageBox>(this));

    _turretRotationSensitivity = DeviceSettings::LOOK.Value();
    _camToTankScrollValue = DeviceSettings::CAMERA_DISTANCE.Value();
    ShowControls();
}

void BattleSettings::ShowControls() {
    // Each slider gets its value before its handler is added, so filling it does not run the
    // handler.
    _turretRotationSensitivityScrollbar->SetValue(_turretRotationSensitivity);
    _turretRotationSensitivityScrollbar->onChange.Add(On<&BattleSettings::SetTurretRotationSensitivity>(this));
    _camToTankDistanceScrollbar->SetValue(_camToTankScrollValue);
    _camToTankDistanceScrollbar->onChange.Add(On<&BattleSettings::OnChangeCamToTankDistance>(this));
    _distanceRow->SetActive(!HasDistanceCheckbox());
    _camToTankDistanceCheckbox->SetOn(_profileInfo->camToTankDistanceCheckbox);
    _camToTankDistanceCheckbox->Owner().SetActive(HasDistanceCheckbox());
    _backwardInversion->SetOn(_profileInfo->isInvert);
    _voiceDisabled->SetOn(_profileInfo->isVoiceDisabled);
    _voiceDisabled->Owner().SetActive(HasVoice());
    _btnBattleInterface->SetActive(BattleGUI::IsTargetPlatformForShowingJoysticks());
}

void BattleSettings::OnMainTankAppeared() {
    const engine::Ref<VehicleController> unit = BattleController::MyVehicle();
    // Only the distance along the unit's own z axis counts, without its sign: a point at local z
    // -8 gives 8. A unit without a camera point keeps the earlier value.
    if (const engine::SceneObject* point = unit->CameraPoint())
        _camToTankDefaultDistance = std::abs(unit->Owner().ToLocal(point->WorldPosition()).z);
    // Comes after the measurement, because the place is a share of that distance.
    PlaceCamera();
    ApplyBattleSettings();
}

void BattleSettings::OnChangeCamToTankDistance() {
    _camToTankScrollValue = _camToTankDistanceScrollbar->Value();
    // Without a unit only the field changes, and OnMainTankAppeared uses it once there is one.
    if (BattleController::MyVehicle()) PlaceCamera();
}

void BattleSettings::PlaceCamera() const {
    if (!BattleCamera::Instance) return;
    const glm::vec3 place = BattleCamera::Instance->DefaultCameraLocalPos();
    // At 1 the slider gives 0.9 of the default distance, at 0.5 it gives 0.45, and at 0 the floor
    // of 0.1 applies. With a default of 10 the camera's z is then -9, -4.5 or -1, while x and y
    // stay as they were.
    const float share = std::max(_camToTankScrollValue * CAM_DISTANCE_MULTIPLER, LEAST_DISTANCE_SHARE);
    BattleCamera::Instance->SetCamDefaultPosition(place.x, place.y, -_camToTankDefaultDistance * share);
}

void BattleSettings::ApplyBattleSettings() {
    _preferences->SetFloat(VolumeSettings::MUSIC_VOLUME_KEY, MusicVolume());
    _preferences->SetFloat(VolumeSettings::SOUND_VOLUME_KEY, SoundVolume());
    DeviceSettings::LOOK.Set(_turretRotationSensitivity);
    // Only the control that this game shows is stored; the setting behind the hidden one keeps its
    // value.
    if (HasDistanceCheckbox()) _profileInfo->camToTankDistanceCheckbox = _camToTankDistanceCheckbox->IsOn();
    else DeviceSettings::CAMERA_DISTANCE.Set(_camToTankScrollValue);
    _preferences->Save();
    _profileInfo->isInvert = _backwardInversion->IsOn();
    // In a language without the announcer the check box is hidden, and the player's earlier choice
    // stays in the profile.
    if (_voiceDisabled->Owner().IsActive()) _profileInfo->isVoiceDisabled = _voiceDisabled->IsOn();
    Dispatcher::Send(EventId::BattleSettingsSubmited);
}

void BattleSettings::SetActive(bool isShown) {
    if (!Instance) return;
    // Opening forgets an earlier wish to quit. Closing keeps it, so that the second event below
    // can tell an exit from a plain closing.
    if (isShown) Instance->_wantToQuit = false;
    BattleSoundManager::PlayClick();
    // Settings are stored only on the step from shown to hidden, and this must be tested before
    // the wrapper changes, since OnScreen reads the wrapper. Closing a window that is already
    // closed stores nothing, but still clicks and sends both events.
    if (OnScreen() && !isShown) {
        Instance->_battleInterfaceMenu->Hide();
        Instance->ApplyBattleSettings();
    }
    Instance->_wrapper->SetActive(isShown);
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibility, EventInfo_B(isShown));
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibilityAndQuit, EventInfo_B(Instance->_wantToQuit));
}

void BattleSettings::OnSubmitClick() {
    using Novaru::Global::Messages::PlaySoundMessage;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    Novaru::Core::Analysis::Log::Error("TODO BattleSoundManager.PlayClick() => ToMessageBroker");
    SetActive(false);
}

void BattleSettings::OnCheckBoxClick() const { BattleSoundManager::PlayCheckBox(); }

void BattleSettings::OnBattleSettingsBtnPressed() const { Dispatcher::Send(EventId::BattleBtnPressed); }

void BattleSettings::OpenButtonEditor() const {
    BattleSoundManager::PlayClick();
    _battleInterfaceMenu->Show();
}

void BattleSettings::OnClickReceiver() {
    _wantToQuit = true;
    StatTable::OnExitToHangarClick();
}

void BattleSettings::OnOtherWindow(bool isShown) {
    // Only the opening of another window matters. The OnScreen test spares a click and two events
    // when there is nothing to close.
    if (isShown && OnScreen()) SetActive(false);
}

void BattleSettings::OnMessageBox(const MessageBoxChangeVisibilityMessage& message) {
    if (message.IsActive && OnScreen()) SetActive(false);
}
