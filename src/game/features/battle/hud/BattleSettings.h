/*
 * Declares the settings window's state and the ways to reach it. The static functions can be
 * called without an instance, while the others need a living one. Volumes are kept by a
 * VolumeSettings object to which four methods pass straight through; the view speed and camera
 * distance are plain fields that the sliders write. Whether the window shows is recorded nowhere
 * but in the wrapper's own activity.
 */
#pragma once

#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "game/state/project/sound/VolumeSettings.h"

class BattleInterfaceSetting;
class ProfileInfo;
namespace engine {
class AudioMixer;
}

/// The window of settings that is shown over a running battle, with the way out to the hangar.
class BattleSettings : public engine::Component, public IVolumeControls {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleSettings> Instance;

    static bool OnScreen() { return Instance && Instance->_wrapper && Instance->_wrapper->IsActive(); }
    static void SetActive(bool isShown);

    /// How fast the view turns, and how far behind the unit the camera is: each from 0 to 1.
    static float TurretRotationSensitivity() { return Instance ? Instance->_turretRotationSensitivity : 0; }
    float CamToTankScrollValue() const { return _camToTankScrollValue; }
    // This and the next three methods need the object that OnInjected creates.
    float SoundVolume() const override { return _volumeSettings->SoundVolume(); }
    float MusicVolume() const override { return _volumeSettings->MusicVolume(); }
    void SetSoundVolume(float volume) { _volumeSettings->SetSoundVolume(volume); }
    void SetMusicVolume(float volume) { _volumeSettings->SetMusicVolume(volume); }

    // ---- buttons
    void OpenBattleSettings() { SetActive(!OnScreen()); }
    void OnSubmitClick();
    void OnCheckBoxClick() const;
    void OnBattleSettingsBtnPressed() const;
    void OpenButtonEditor() const;
    /// The exit button.
    void OnClickReceiver();

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    void ShowControls();
    void OnMainTankAppeared();
    void OnOtherWindow(bool isShown);
    void OnMessageBox(const Novaru::Global::Messages::MessageBoxChangeVisibilityMessage& message);
    // Takes effect at once for readers of the field; the stored value follows in
    // ApplyBattleSettings.
    void SetTurretRotationSensitivity() { _turretRotationSensitivity = _turretRotationSensitivityScrollbar->Value(); }
    void OnChangeCamToTankDistance();
    void PlaceCamera() const;
    void ApplyBattleSettings();

    engine::Inject<engine::Preferences> _preferences;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::AudioMixer> _mixer;
    engine::Ref<engine::SceneObject> _wrapper, _distanceRow, _btnBattleInterface;
    engine::Ref<ui::Slider> _soundVolumeScrollbar, _musicVolumeScrollbar;
    engine::Ref<ui::Slider> _camToTankDistanceScrollbar, _turretRotationSensitivityScrollbar;
    engine::Ref<ui::Toggle> _voiceDisabled, _backwardInversion, _camToTankDistanceCheckbox;
    engine::Ref<BattleInterfaceSetting> _battleInterfaceMenu;
    engine::Owned<VolumeSettings> _volumeSettings;

    // Working copies, loaded from DeviceSettings in OnWake and written back when the settings are
    // applied.
    float _turretRotationSensitivity = 0, _camToTankScrollValue = 0;
    // Kept without a sign, and 0 until a main tank with a camera point appears; PlaceCamera adds
    // the minus.
    float _camToTankDefaultDistance = 0;  // as the unit's template has designed it
    // Set by the exit button, cleared when the window opens, and sent along with each change of
    // visibility.
    bool _wantToQuit = false;
};
