#include "game/features/hangar/tutorial/steps/OpenDrawerTutorial.h"

#include "engine/storage/Preferences.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/menu/RightPanelController.h"
#include "game/features/hangar/tutorial/TutorialsController.h"

COMPONENT(OpenDrawerTutorial);

namespace {
constexpr std::string_view PROMISED_KEY = "IsDrawerTipPromised";
}

void OpenDrawerTutorial::Promise() { engine::Preferences::Current().SetInt(PROMISED_KEY, 1); }

void OpenDrawerTutorial::Forget() { engine::Preferences::Current().DeleteKey(PROMISED_KEY); }

bool OpenDrawerTutorial::IsDue() {
    return engine::Preferences::Current().HasKey(PROMISED_KEY) && !RightPanelController::HasBeenOpened();
}

void OpenDrawerTutorial::OnFrame() {
    if (IsDue()) return;
    Refresh();
    Owner().Destroy();
}

/// Unlike the other steps, this one marks no purchase as accomplished.
void OpenDrawerTutorial::DoMessageBrokerSubscriptions() { Subscribe<Novaru::Global::Messages::PageChangedMessage>(); }

void OpenDrawerTutorial::InstantiateTutorialParts() {
    AddGuide("lblDrawerTip");
    AddArrowLeftOf(TutorialsController::MainMenuButtons().DrawerBtn());
}
