// What submitting the settings page does to a running battle.
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/presentation/Pictures.h"
#include "game/common/presentation/StateActiveChangeNotifier.h"
#include "game/features/battle/controls/JoystickManager.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/settings/Settings.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

// The page is hidden in any case; the rest needs the battle's interface and is skipped without it.
// TransferableSettingsChanged then stays set, so the next return that finds the interface sends
// the properties.
void Settings::ReturnToBattle() {
    _wrapper->Owner().SetActive(false);
    if (!BattleGUI::Instance) return;
    auto* table = BattleGUI::Instance->Owner().GetBelow<StatTable>(engine::Inactive::Too);
    // In the AfterDeath state the table is left as it is.
    if (table && StatTable::State() != StatTable::TableState::AfterDeath) table->Owner().SetActive(true);

    if (TopPanelValues::Instance) TopPanelValues::Instance->SetNickName(_profileInfo->PlayerName());
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::FlagSettingsChangedMessage{});
    // Reads and clears the mark in one step, so a change is sent once, and a submit that changed
    // nothing transferable sends nothing.
    if (std::exchange(*TransferableSettingsChanged, false))
        _client->LocalPlayer().SetCustomProperties({{"st", SerializedTransferableSettings()}});
}

/// A player who steers by tilting needs no stick, and would turn the screen over.
void Settings::CheckIfGyroControl() {
    const bool isTilting = _profileInfo->controlOption == ControlOption::gyroscope;
    // Visibility is worked out anew from IsOn, so leaving tilt steering brings back the sticks
    // that are switched on.
    if (JoystickManager::Instance)
        for (const auto& joystick : JoystickManager::Instance->Items())
            joystick->SetVisible(joystick->IsOn() && !isTilting);
    MiscToolsCommon::SetScreenAutoOrientation(!isTilting);
}
