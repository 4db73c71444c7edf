#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleChatCommands.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/state/project/input/Input.h"

/// Opens and closes the battle's windows on the player's keys.
class BattleKeys : public engine::Component {
public:
    /// Opens the score table, or closes it if the player has opened it. Also the HUD's statistics button.
    void ShowStatTable() const;

protected:
    void OnFrame() override;

private:
    void GoBack() const;

    engine::InjectIfBound<BattleChatCommands> _chatCommands;
};

COMPONENT(BattleKeys, ShowStatTable);

void BattleKeys::OnFrame() {
    if (Novaru::Input::GetButtonDown("OpenBattleSettings")) ShowStatTable();
    else if (Novaru::Input::GetButtonDown("Back")) GoBack();
}

void BattleKeys::GoBack() const {
    if (BattleSettings::OnScreen()) BattleSettings::SetActive(false);
    else if (_chatCommands && _chatCommands->OnScreen()) _chatCommands->Hide();
    else ShowStatTable();
}

void BattleKeys::ShowStatTable() const {
    if (StatTable::State() == StatTable::TableState::Quit) StatTable::Hide();
    else if (!StatTable::OnScreen() && BattleController::MyVehicle())
        StatTable::Show(*BattleController::GameStat(), StatTable::TableState::Quit);
}
