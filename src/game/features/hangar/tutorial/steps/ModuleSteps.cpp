#include "game/features/hangar/tutorial/steps/ModuleSteps.h"

#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using namespace Novaru::Global::Messages;

COMPONENT(GoToModuleShopTutorial);
COMPONENT(BuyModuleUpgradeTutorial);
COMPONENT(GoToBattleAfterModuleUpgradeTutorial);

void GoToModuleShopTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<ModuleBoughtMessage, &GoToModuleShopTutorial::ModuleBoughtMessageHandler>();
}

void GoToModuleShopTutorial::Init() {
    Tutorial::Init();
    if (_profileInfo->TutorialIndex() == int(Tutorials::vehicleUpgrade) && HasUpgradedModule())
        Accomplish(Tutorials::vehicleUpgrade);
}

bool GoToModuleShopTutorial::HasUpgradedModule() const {
    for (const auto& [unitId, upgrades] : _profileInfo->vehicleUpgrades)
        for (const auto& [type, level] : upgrades->ModuleLevels())
            if (level > 0) return true;
    return false;
}

void GoToModuleShopTutorial::InstantiateTutorialParts() {
    AddGuide("tutorialMessage_2");
    AddButtonArrow(TutorialsController::MainMenuButtons().ModuleShopBtn());
}

void BuyModuleUpgradeTutorial::InstantiateTutorialParts() {
    AddBuyButtonArrow(MenuController::Instance->buyingBox->BtnBuy()->Owner());
}

void GoToBattleAfterModuleUpgradeTutorial::InstantiateTutorialParts() {
    AddButtonArrow(TutorialsController::MainMenuButtons().GoToBattleBtn());
}

void GoToBattleAfterModuleUpgradeTutorial::ModuleBoughtMessageHandler() {
    Refresh();
    _messageBrokerGlobal->Publish(TutorialModuleBoughtMessage{});
}
