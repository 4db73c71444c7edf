#include "game/features/battle/hud/BattleChatCommands.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/state/project/input/Input.h"

/// Opens and closes the battle's windows on the player's keys.
class BattleKeys : public engine::Component {
protected:
    void OnFrame() override;

private:
    void GoBack() const;

    engine::InjectIfBound<BattleChatCommands> _chatCommands;
};

COMPONENT(BattleKeys);

void BattleKeys::OnFrame() {
    if (Novaru::Input::GetButtonDown("OpenBattleSettings")) StatTable::ShowOrClose();
    else if (Novaru::Input::GetButtonDown("Back")) GoBack();
}

void BattleKeys::GoBack() const {
    if (BattleSettings::OnScreen()) BattleSettings::SetActive(false);
    else if (_chatCommands && _chatCommands->OnScreen()) _chatCommands->Hide();
    else StatTable::ShowOrClose();
}
