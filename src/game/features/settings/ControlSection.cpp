/*
 * Moves the control settings between the switches of the settings window and their two stores, the
 * device and the player's profile. Load fills the switches from both, and Store writes them back
 * to both. Init instead fits the section to the kind of device, and some settings depend on the
 * game that is running.
 */
#include "game/features/settings/ControlSection.h"

#include "game/features/settings/Settings.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/DeviceSettings.h"

using Novaru::Identity::Game;

COMPONENT(ControlSection, _activatedTurretCenterButton, _reverseControls, _mouseControlledCamera, _autoFire, _invert,
          _fireOnDoubleTap, _sliderControl, _camToTankDistanceCheckbox, _controlOptionBtnGroup, _keysRow, _layoutRow);

namespace {

bool HasCameraDistance() { return GameIdentity::IsGame(Game::Vantorra); }
// In these games Load forces the joystick option, whatever the profile held.
bool HasOnlyJoystick() { return GameIdentity::IsGame(Game::Marrowgate) || GameIdentity::IsGame(Game::Vantorra); }

}  // namespace

// Auto-fire and the layout row show on handhelds, the keys row elsewhere. The rows and the button
// group may be missing from a section, hence the null checks.
void ControlSection::Init() {
    const bool isHandheld = platform::Device().IsHandheld();
    _autoFire->Owner().SetActive(isHandheld);
    if (_keysRow) _keysRow->SetActive(!isHandheld);
    if (_layoutRow) _layoutRow->SetActive(isHandheld);
    if (_controlOptionBtnGroup) _controlOptionBtnGroup->SetIndex(int(_profileInfo->controlOption));
}

void ControlSection::Load() {
    LoadFromDevice();
    LoadFromProfile();
}

void ControlSection::Store() {
    StoreOnDevice();
    StoreInProfile();
}

void ControlSection::LoadFromDevice() {
    _activatedTurretCenterButton->SetOn(DeviceSettings::TURRET_BUTTON.IsOn());
    _reverseControls->SetOn(DeviceSettings::SWAP_CONTROLS.IsOn());
    _mouseControlledCamera->SetOn(DeviceSettings::MOUSE_CONTROL.IsOn());
    _autoFire->SetOn(DeviceSettings::AUTO_FIRE.IsOn());
}

void ControlSection::StoreOnDevice() {
    DeviceSettings::TURRET_BUTTON.Set(_activatedTurretCenterButton->IsOn());
    DeviceSettings::SWAP_CONTROLS.Set(_reverseControls->IsOn());
    DeviceSettings::MOUSE_CONTROL.Set(_mouseControlledCamera->IsOn());
    DeviceSettings::AUTO_FIRE.Set(_autoFire->IsOn());
    // Sticky aim follows the auto-fire switch, so storing overwrites whatever value it had on the
    // device.
    DeviceSettings::STICKY_AIM.Set(_autoFire->IsOn());  // it has no switch of its own
}

void ControlSection::LoadFromProfile() {
    _invert->SetOn(_profileInfo->isInvert);
    _fireOnDoubleTap->SetOn(_profileInfo->isFireOnDoubleTap);
    if (_sliderControl) _sliderControl->SetOn(_profileInfo->isSliderControl);
    // The camera distance box is read and written in one game only; elsewhere the profile's value
    // stays as it is.
    if (HasCameraDistance()) _camToTankDistanceCheckbox->SetOn(_profileInfo->camToTankDistanceCheckbox);
    *Settings::InitialAcceleration = _profileInfo->initialAcceleration;
    if (HasOnlyJoystick()) _profileInfo->controlOption = ControlOption::joystick;
}

void ControlSection::StoreInProfile() {
    _profileInfo->isInvert = _invert->IsOn();
    _profileInfo->isFireOnDoubleTap = _fireOnDoubleTap->IsOn();
    if (_sliderControl) _profileInfo->isSliderControl = _sliderControl->IsOn();
    if (HasCameraDistance()) _profileInfo->camToTankDistanceCheckbox = _camToTankDistanceCheckbox->IsOn();
    // The acceleration has no switch here: loading puts the profile's value into Settings, and
    // storing takes it back from there.
    _profileInfo->initialAcceleration = *Settings::InitialAcceleration;
    // The button's index is taken directly as the option's number, here and in Init, so the
    // buttons must stand in the order of ControlOption's values.
    if (_controlOptionBtnGroup) _profileInfo->controlOption = ControlOption(_controlOptionBtnGroup->Index());
}
