#include "game/features/hangar/squads/SquadButton.h"

#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::MessageBox;

COMPONENT(SquadButton);

void SquadButton::AddButtons() { Listen<&SquadButton::OnSquadClick>("btnSquad"); }

void SquadButton::OnSquadClick() {
    const SquadParameters& rules = _gameData->SquadSettings;
    if (!rules.isEnabled) return;
    if (!SquadWindow::Instance->Hidden()) return SquadWindow::Instance->Hide();
    if (_profileInfo->Level() < rules.playerLevel) return Inform("squadLevelMessageError", rules.playerLevel);
    if (rules.price && !_profileInfo->CanBuy(*rules.price)) return RefillGasTank::Instance->ShowRefillGasTankWindow();
    if (!SquadFacade::InSquad()) {
        if (!SquadFacade::ReadyToCreate()) return;
        SquadFacade::CreateSquad();
    }
    SquadWindow::Instance->Show();
}
