#include "game/features/settings/ControlSection.h"

#include "game/features/settings/Settings.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "platform/Device.h"

using engine::Preferences;
using Novaru::Identity::Game;

COMPONENT(ControlSection, _activatedTurretCenterButton, _reverseControls, _mouseControlledCamera, _autoFire, _invert,
          _fireOnDoubleTap, _sliderControl, _camToTankDistanceCheckbox, _controlOptionBtnGroup, _keysRow, _layoutRow);

namespace {

constexpr auto TURRET_BUTTON_KEY = "TurretButtonActive", SWAP_CONTROLS_KEY = "SwapControls";
constexpr auto MOUSE_CONTROL_KEY = "MouseControl", AUTO_FIRE_KEY = "AutoFire", STICKY_AIM_KEY = "StickyAim";

bool HasCameraDistance() { return GameIdentity::IsGame(Game::Vantorra); }
bool HasOnlyJoystick() { return GameIdentity::IsGame(Game::Marrowgate) || GameIdentity::IsGame(Game::Vantorra); }

}  // namespace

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
    const Preferences& preferences = Preferences::Current();
    const bool isHandheld = platform::Device().IsHandheld();
    _activatedTurretCenterButton->SetOn(preferences.GetInt(TURRET_BUTTON_KEY, 1) != 0);
    _reverseControls->SetOn(preferences.GetInt(SWAP_CONTROLS_KEY, 0) != 0);
    _mouseControlledCamera->SetOn(preferences.GetInt(MOUSE_CONTROL_KEY, !isHandheld) == 1);
    _autoFire->SetOn(preferences.GetInt(AUTO_FIRE_KEY, isHandheld) == 1);
}

void ControlSection::StoreOnDevice() {
    Preferences& preferences = Preferences::Current();
    preferences.SetInt(TURRET_BUTTON_KEY, _activatedTurretCenterButton->IsOn());
    preferences.SetInt(SWAP_CONTROLS_KEY, _reverseControls->IsOn());
    preferences.SetInt(MOUSE_CONTROL_KEY, _mouseControlledCamera->IsOn());
    preferences.SetInt(AUTO_FIRE_KEY, _autoFire->IsOn());
    preferences.SetInt(STICKY_AIM_KEY, _autoFire->IsOn());  // it has no switch of its own
}

void ControlSection::LoadFromProfile() {
    _invert->SetOn(_profileInfo->isInvert);
    _fireOnDoubleTap->SetOn(_profileInfo->isFireOnDoubleTap);
    if (_sliderControl) _sliderControl->SetOn(_profileInfo->isSliderControl);
    if (HasCameraDistance()) _camToTankDistanceCheckbox->SetOn(_profileInfo->camToTankDistanceCheckbox);
    *Settings::InitialAcceleration = _profileInfo->initialAcceleration;
    if (HasOnlyJoystick()) _profileInfo->controlOption = ControlOption::joystick;
}

void ControlSection::StoreInProfile() {
    _profileInfo->isInvert = _invert->IsOn();
    _profileInfo->isFireOnDoubleTap = _fireOnDoubleTap->IsOn();
    if (_sliderControl) _profileInfo->isSliderControl = _sliderControl->IsOn();
    if (HasCameraDistance()) _profileInfo->camToTankDistanceCheckbox = _camToTankDistanceCheckbox->IsOn();
    _profileInfo->initialAcceleration = *Settings::InitialAcceleration;
    if (_controlOptionBtnGroup) _profileInfo->controlOption = ControlOption(_controlOptionBtnGroup->Index());
}
