#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/events/Dispatcher.h"

/// The button that opens the score table. It announces whether it shows.
class Module_ButtonOpenBattleStats : public InterfaceModuleBase {
protected:
    void AfterStateChange() override {
        Dispatcher::Send(EventId::BtnBackInBattleChangeVisibility, EventInfo_B(IsActive()));
    }

private:
    void OnBtnOpenStatisticksInBattle() { StatTable::ShowOrClose(); }
};

COMPONENT(Module_ButtonOpenBattleStats, OnBtnOpenStatisticksInBattle);
