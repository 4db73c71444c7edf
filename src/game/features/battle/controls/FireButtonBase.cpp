/*
 * Turns touches on the button into a pressed state, and copies that state to the touch controller
 * whenever the input sources update. Weapon code can thus read the shell type's number like any
 * other controller button. Press and release go through virtual methods, so a derived button can
 * react to both.
 */
#include "game/features/battle/controls/FireButtonBase.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/Input.h"

using engine::Input;
using engine::On;

COMPONENT(FireButtonBase, _fireButton, _sprFireButton, _shellType, _areaScalingQualifier);

void FireButtonBase::OnWake() {
    _touchController = Novaru::Input::TouchController();
    _fireButton->onDown.Add(On<&FireButtonBase::SimulateClick>(this));
    _fireButton->onRelease.Add(On<&FireButtonBase::FireButton_Up>(this));
    Dispatcher::Subscribe(EventId::WeaponReloaded, On<&FireButtonBase::OnReloaded>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&FireButtonBase::OnMainVehicleAppeared>(this));
}

void FireButtonBase::OnEnabled() {
    WhileEnabled(Input::Current().onSourcesUpdate.Add(On<&FireButtonBase::OnInputSourceUpdate>(this)));
}

/// A button that is hidden under the finger would else stay pressed.
void FireButtonBase::OnDisabled() {
    if (_isPressed) FireButton_Up();
    // Once disabled, the button gets no more source updates, so the controller's copy has to be
    // released here.
    if (_touchController) _touchController->SetButton(int(_shellType), false);
}

// Assigns and returns in one: a refused press also leaves the button released.
bool FireButtonBase::FireButton_Down() { return _isPressed = JoystickController::CanAct(); }

void FireButtonBase::OnInputSourceUpdate() {
    // Ends a press that began before acting was blocked, and does so before the state is copied
    // below.
    if (_isPressed && !JoystickController::CanAct()) FireButton_Up();
    if (_touchController) _touchController->SetButton(int(_shellType), _isPressed);
}

void FireButtonBase::OnReloaded(int shellType) {
    if (shellType == int(_shellType)) _isReloading = false;
}

void FireButtonBase::OnMainVehicleAppeared() {
    // A sprite 200 high with the qualifier .07 gives 200 / 2 * .07 = 7.
    const engine::SceneObject& sprite = _sprFireButton->Owner();
    *Area = ScreenRect(sprite, sprite.Size().y / 2 * _areaScalingQualifier);
}
