/*
 * Ties three input actions to three buttons by a shared slot index. When the own unit appears,
 * FillSlots binds each button to the id at the same place in the battle inventory and hides the
 * empty ones. After that, key presses and the cooldown event are passed on to the buttons.
 */
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/battle/hud/consumables/BattleConsumableButton.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/BattleInventory.h"
#include "game/state/project/input/Input.h"

/// The three consumable buttons, and their keys.
class Module_ConsumableButtons : public InterfaceModuleBase {
protected:
    void OnWake() override {
        InterfaceModuleBase::OnWake();
        Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&Module_ConsumableButtons::FillSlots>(this));
        Dispatcher::Subscribe(EventId::ConsumableRespawnCooldown,
                              engine::On<&Module_ConsumableButtons::OnRespawnCooldown>(this));
    }
    void OnFrame() override {
        for (std::size_t slot = 0; slot < ACTIONS.size(); ++slot)
            if (Novaru::Input::GetButtonDown(ACTIONS[slot])) ClickBtn(*_buttons.at(slot));
    }

private:
    // The length sets the number of slots; _buttons and the inventory list need at least as many
    // entries, since both are read with at().
    static constexpr std::array ACTIONS{"UseConsumable1", "UseConsumable2", "UseConsumable3"};

    void FillSlots() {
        SetActive(true);
        for (std::size_t slot = 0; slot < ACTIONS.size(); ++slot) {
            BattleConsumableButton& button = *_buttons.at(slot);
            button.Init(BattleInventory::battleInventoryList->at(slot));
            button.Owner().SetActive(!button.IsEmpty());
        }
    }
    void OnRespawnCooldown() {
        for (const auto& button : _buttons) button->RespawnCooldown();
    }
    static void ClickBtn(BattleConsumableButton& button) {
        // Keeps the key of a hidden button from using anything.
        if (button.Owner().IsActiveInScene()) button.ActivateThisButtonWithoutMouse();
    }

    std::vector<engine::Ref<BattleConsumableButton>> _buttons;
};

COMPONENT(Module_ConsumableButtons, _buttons);
