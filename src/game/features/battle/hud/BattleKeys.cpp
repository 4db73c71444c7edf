/*
 * Polls two buttons each frame and passes each press to the battle's windows, keeping no state of
 * its own. While a message box shows, both buttons are ignored.
 */
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/state/project/input/Input.h"
#include "game/ui/messagebox/MessageBox.h"

/// Opens and closes the battle's windows on the player's keys.
class BattleKeys : public engine::Component {
protected:
    void OnFrame() override;

private:
    void GoBack() const;
};

COMPONENT(BattleKeys);

void BattleKeys::OnFrame() {
    if (Novaru::MessageBox::MessageBox::IsShown()) return;
    if (Novaru::Input::GetButtonDown("OpenBattleSettings")) StatTable::ShowOrClose();
    else if (Novaru::Input::GetButtonDown("Back")) GoBack();
}

void BattleKeys::GoBack() const {
    // One press acts on one window, in this order; the score table gets its turn only when neither
    // of the others is on screen.
    if (BattleSettings::OnScreen()) BattleSettings::SetActive(false);
    else if (BattleChatCommands::OnScreen()) BattleChatCommands::Instance->Hide();
    else StatTable::ShowOrClose();
}
