#include "game/features/hangar/tutorial/steps/GoBackTutorial.h"

#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/tutorial/steps/ModuleSteps.h"
#include "game/features/hangar/tutorial/steps/PatternSteps.h"

using namespace Novaru::Global::Messages;

COMPONENT(GoBackTutorial);

bool GoBackTutorial::IsActive() {
    return IsJustFinished() && (BuyModuleUpgradeTutorial::Instance || BuyPatternTutorial::Instance);
}

void GoBackTutorial::OnFrame() {
    if (std::exchange(_seenFinishedIndex, *RecentlyFinishedTutorialIndex) != *RecentlyFinishedTutorialIndex) Refresh();
}

/// Unlike the other steps, this one marks no purchase as accomplished.
void GoBackTutorial::DoMessageBrokerSubscriptions() {
    Subscribe<ModuleReceivedMessage>();
    Subscribe<CamouflageBoughtMessage>();
    Subscribe<UnitInstalledMessage>();
    Subscribe<PageChangedMessage>();
}
