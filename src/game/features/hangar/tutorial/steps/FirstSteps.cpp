/*
 * Sets up the first two prompts, for the name and for the battle. Each adds its own closing
 * messages to those of Tutorial, and CloseTutorial then moves the profile on.
 */
#include "game/features/hangar/tutorial/steps/FirstSteps.h"

#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

COMPONENT(EnterNameTutorial);
COMPONENT(GoToBattleTutorial);

namespace {
constexpr float NAME_MESSAGE_HEIGHT = 700;
}

bool EnterNameTutorial::IsNameSettled() const { return _profileInfo->nickEntered || _profileInfo->nickRejected; }

void EnterNameTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<ChangeNick, &EnterNameTutorial::CloseTutorial>();
}

void EnterNameTutorial::Init() {
    Tutorial::Init();
    // The name may have been settled before this step was made, and then no message would come to
    // close it.
    if (IsNameSettled()) CloseTutorial();
}

void EnterNameTutorial::InstantiateTutorialParts() {
    // Uses a fixed height above the guide in place of MessageYOffset.
    AddMessage(AddCharacter(), "tutorialMessage_0", _tutorialSettigns->MessageXOffset(), NAME_MESSAGE_HEIGHT);
}

void GoToBattleTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    // Until goToBattle is the current tutorial, CloseTutorial ignores these messages.
    Subscribe<WentToBattleMessage, &GoToBattleTutorial::CloseTutorial>();
    Subscribe<SquadWentToBattleMessage, &GoToBattleTutorial::CloseTutorial>();
}

void GoToBattleTutorial::InstantiateTutorialParts() {
    AddGuide("tutorialMessage_1");
    AddButtonArrow(TutorialsController::MainMenuButtons().GoToBattleBtn());
}
