#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class HangarBattleEntry;

/// The buttons that lead from the hangar towards a battle.
class BattleEntryButtons : public ButtonOwner {
private:
    void AddButtons() override;
    void OnToBattleClick();
    void OnQuestsOk();

    engine::InjectIfBound<HangarBattleEntry> _battleEntry;
};
