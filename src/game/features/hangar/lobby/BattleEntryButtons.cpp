/*
 * Passes clicks on the battle and quest buttons to the hangar's battle entry; where none is bound,
 * the clicks have no effect.
 */
#include "game/features/hangar/lobby/BattleEntryButtons.h"

#include "game/features/hangar/lobby/HangarBattleEntry.h"

COMPONENT(BattleEntryButtons);

void BattleEntryButtons::AddButtons() {
    Listen<&BattleEntryButtons::OnToBattleClick>("btnToBattle");
    Listen<&BattleEntryButtons::OnQuestsOk>("btnQuestsOk");
}

void BattleEntryButtons::OnToBattleClick() {
    if (_battleEntry) _battleEntry->OnToBattleClick();
}

void BattleEntryButtons::OnQuestsOk() {
    if (_battleEntry) _battleEntry->OnQuestsOk();
}
