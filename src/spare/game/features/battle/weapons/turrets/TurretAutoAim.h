#pragma once
#include "game/features/battle/units/UnitPart.h"

class TurretAutoAim;
namespace engine {
class Input;
}

namespace AimingStates {

/// One way of turning a turret towards a target without the player's help.
class AutoAimingState {
public:
    explicit AutoAimingState(TurretAutoAim& aim) : _aim(aim) {}
    virtual ~AutoAimingState() = default;
    virtual void AutoAim() = 0;

protected:
    TurretAutoAim& _aim;
};

/// Follows whatever the unit has under its sight.
struct DefaultAutoAimingState : AutoAimingState {
    using AutoAimingState::AutoAimingState;
    void AutoAim() override;
};

/// Follows one chosen enemy for as long as he is seen.
struct FullAutoAimingState : AutoAimingState {
    using AutoAimingState::AutoAimingState;
    void AutoAim() override;
};

struct WithoutAutoAimingState : AutoAimingState {
    using AutoAimingState::AutoAimingState;
    void AutoAim() override {}
};

}  // namespace AimingStates

/// Helps the local player's turret towards its target on a touch screen, by feeding the axis "AutoAimingAxis".
class TurretAutoAim : public UnitPart {
public:
    bool IsAutoAimingOn() const { return _isAutoAimingOn; }
    void SetIsAutoAimingOn(bool isOn) { _isAutoAimingOn = isOn; }
    bool IsFullAutoAimingState() const { return _currentAimingState == &_fullAutoAimingState; }
    /// Positive turns the turret to the right.
    float AutoAimingAxisValue() const { return _autoAimingAxisValue; }

    /// The state must outlive its use; null is none.
    void SetAutoAimingState(AimingStates::AutoAimingState* state) { _currentAimingState = state; }
    void SetFullAutoAiming() { SetAutoAimingState(&_fullAutoAimingState); }
    void ResetAimingState() { SetAutoAimingState(_onStartAimingState); }
    /// Ignored while the player has switched the help off.
    void SetAutoAimingTarget(VehicleController& target);

    void DefaultAutoAim();
    void FullAutoAim();

    void OnUnitCreated() override;

protected:
    void OnFrame() override;

private:
    void AimAt(const VehicleController* target);
    void InputSourceUpdateHandler() const;

    engine::Inject<engine::Preferences> _preferences;
    engine::Inject<engine::Input> _input;
    engine::Ref<engine::SceneObject> _turret;
    AimingStates::DefaultAutoAimingState _defaultAutoAimingState{*this};
    AimingStates::FullAutoAimingState _fullAutoAimingState{*this};
    AimingStates::WithoutAutoAimingState _withoutAutoAimingState{*this};
    AimingStates::AutoAimingState *_currentAimingState = nullptr, *_onStartAimingState = nullptr;
    engine::Ref<VehicleController> _autoAimingTarget;
    float _autoAimingAxisValue = 0;
    bool _isAutoAimingOn = false;
};
