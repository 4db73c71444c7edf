/*
 * Binds one button to a consumable of the own unit by id and keeps picture, count and cooldown in
 * step with it. No pointer is stored: Data looks the consumable up anew on each call, so a
 * vanished unit yields null. Init picks the first state through RespawnCooldown, a successful use
 * sets Reloading, and OnFrame moves the button from there back to Active.
 */
#include "game/features/battle/hud/consumables/BattleConsumableButton.h"

#include "engine/graphics/Screen.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/UnitConsumables.h"
#include "game/features/events/Dispatcher.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/ProgressBar.h"

COMPONENT(BattleConsumableButton, _countWrapper, _lblCount, _sprite, _activatedScript, _bar, _hintManager, OnClick);

namespace {
UnitConsumables* OwnConsumables() {
    const VehicleController* unit = BattleController::MyVehicle();
    return unit ? unit->FindPart<UnitConsumables>() : nullptr;
}
}  // namespace

BattleConsumable* BattleConsumableButton::Data() const {
    const UnitConsumables* consumables = OwnConsumables();
    return consumables ? consumables->GetConsumable(_id) : nullptr;
}

void BattleConsumableButton::Init(int id) {
    _id = id;
    const BattleConsumable* data = Data();
    _sprite->Owner().SetActive(data != nullptr);
    if (!data) {
        // Makes IsEmpty true also for an id that the unit lacks.
        _id = -1;
        return SetState(ButtonState::Disabled);
    }
    if (_hintManager && !BattleGUI::IsTargetPlatformForShowingJoysticks()) _hintManager->Initialize();
    _lblCount->SetText(std::to_string(data->Amount()));
    _sprite->SetImage(data->Info().icon);
    // SetState hides the bar for Disabled but does not show it again, so a rebound button needs
    // this.
    _bar->Owner().SetActive(true);
    _bar->SetPercentage(data->ReloadProgress());
    RespawnCooldown();
}

void BattleConsumableButton::SetState(ButtonState state) {
    _state = state;
    _activatedScript->SetActivated(state == ButtonState::Active);
    _countWrapper->SetActive(state != ButtonState::Disabled);
    if (state == ButtonState::Disabled) _bar->Owner().SetActive(false);
}

void BattleConsumableButton::RespawnCooldown() {
    if (const BattleConsumable* data = Data())
        SetState(data->ReadyForUse() ? ButtonState::Active : ButtonState::Reloading);
}

/// Shows the cooldown. After the consumable's last use the button no longer changes.
void BattleConsumableButton::OnFrame() {
    const BattleConsumable* data = _state == ButtonState::Reloading ? Data() : nullptr;
    if (!data || data->Amount() == 0) return;
    const float progress = data->ReloadProgress();
    // The bar follows the progress, .4 at .4, and drops to empty once the cooldown is over.
    _bar->SetPercentage(progress < 1 ? progress : 0);
    if (progress >= 1) SetState(data->Amount() < 1 ? ButtonState::Disabled : ButtonState::Active);
}

void BattleConsumableButton::OnClick() {
    BattleSoundManager::PlayClick();
    const auto& screen = engine::Screen::Current();
    // A key press skips this check, as the module calls ActivateThisButtonWithoutMouse directly.
    if (!screen.isCursorLocked && screen.isCursorVisible) ActivateThisButtonWithoutMouse();
}

void BattleConsumableButton::ActivateThisButtonWithoutMouse() {
    const BattleConsumable* data = Data();
    if (!data || _state != ButtonState::Active) return;
    // OwnConsumables cannot be null here, since Data has just found the consumable through it.
    if (OwnConsumables()->UseConsumable(_id)) {
        SetState(ButtonState::Reloading);
        _lblCount->SetText(std::to_string(data->Amount()));
        BattleSoundManager::PlayClick();
    } else if (const std::string_view reason = data->WhyInVain(); !reason.empty()) {
        // After a refused use the button stays Active, so the player can try again.
        BattleGUI::ShowHint(reason);
    }
    // Sent after a refused use too, but not if the button was not Active.
    Dispatcher::Send(EventId::BattleBtnPressed);
}
