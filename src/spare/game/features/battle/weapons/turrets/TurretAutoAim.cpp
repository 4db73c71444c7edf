/*
 * Works out a steering value that turns the player's turret towards a target. Each frame clears
 * the value and asks the current state, which calls back into this class and may set it anew
 * through AimAt; the input's update handler then hands it to the touch controller. OnUnitCreated
 * chooses the state that later resets return to.
 */
#include "game/features/battle/weapons/turrets/TurretAutoAim.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/project/input/Input.h"

using namespace engine;

COMPONENT(TurretAutoAim, _turret);

namespace {
constexpr std::string_view AUTO_AIMING_AXIS = "AutoAimingAxis";
constexpr float AUTO_AIMING_SPEED = 3;
}  // namespace

void AimingStates::DefaultAutoAimingState::AutoAim() { _aim.DefaultAutoAim(); }

void AimingStates::FullAutoAimingState::AutoAim() { _aim.FullAutoAim(); }

void TurretAutoAim::OnUnitCreated() {
    _isAutoAimingOn = _preferences->GetInt("AutoAiming", 1) == 1;
    if (!Unit().IsMain()) return;
    const bool hasMouse = BattleCamera::Instance && BattleCamera::Instance->IsMouseControlled();
    if (!hasMouse && _isAutoAimingOn) _onStartAimingState = &_defaultAutoAimingState;
    else _onStartAimingState = &_withoutAutoAimingState;
    ResetAimingState();
    if (!hasMouse) _input->onSourcesUpdate.Add(On<&TurretAutoAim::InputSourceUpdateHandler>(this));
}

void TurretAutoAim::OnFrame() {
    // Cleared first, so that a state without a target leaves no old value turning the turret.
    _autoAimingAxisValue = 0;
    if (_currentAimingState) _currentAimingState->AutoAim();
}

void TurretAutoAim::SetAutoAimingTarget(VehicleController& target) {
    if (!_isAutoAimingOn) return;
    _autoAimingTarget = &target;
    SetFullAutoAiming();
}

void TurretAutoAim::DefaultAutoAim() { AimAt(Unit().Target().Get()); }

void TurretAutoAim::FullAutoAim() {
    if (_autoAimingTarget && BattleController::visibleEnemies->contains(_autoAimingTarget->PlayerId()))
        AimAt(_autoAimingTarget.Get());
    else ResetAimingState();
}

void TurretAutoAim::AimAt(const VehicleController* target) {
    if (!target) return;
    const glm::vec3 direction = Normalized(target->Position() - _turret->WorldPosition());
    // For a level target the dot product is the sine of its angle to the right: 10 degrees give 3
    // * 0.174 = 0.52, and the same angle to the left gives -0.52.
    _autoAimingAxisValue = AUTO_AIMING_SPEED * glm::dot(direction, _turret->Right());
}

void TurretAutoAim::InputSourceUpdateHandler() const {
    if (CustomController* touch = Novaru::Input::TouchController())
        touch->SetAxis(AUTO_AIMING_AXIS, _autoAimingAxisValue);
}
