#include "game/features/hangar/tutorial/steps/PatternSteps.h"

#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/boxes/HangarRentBox.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/features/hangar/tutorial/steps/ModuleSteps.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(GoToPatternShopTutorial);
COMPONENT(BuyPatternTutorial);
COMPONENT(GoToBattleAfterBuyingCamoTutorial);

namespace {
/// This unit counts as having a pattern only from its second one.
constexpr int UNIT_WITH_OWN_PATTERN = 6;

/// The cheapest pattern without VIP that this money buys; of two at one price the first.
std::optional<int> FindAffordablePattern(PriceCurrency currency, int money) {
    std::optional<int> cheapest;
    int least = 0;
    for (const auto& pattern : ShopItemPool<Pattern>::Known()) {
        const auto price = pattern->Price();
        if (pattern->IsForVip() || !price || price->currency != currency || price->value > money) continue;
        if (cheapest && price->value >= least) continue;
        cheapest = pattern->Id();
        least = price->value;
    }
    return cheapest;
}
}  // namespace

// ---- the way to the shop

bool GoToPatternShopTutorial::IsActive() {
    return IsPatternWanted() && !GoToBattleAfterModuleUpgradeTutorial::Instance;
}

bool GoToPatternShopTutorial::IsPatternWanted() {
    return Tutorial::IsActive() && !HasCamouflage() && HasEnoughMoneyToBuyCamouflage();
}

void GoToPatternShopTutorial::Init() {
    Tutorial::Init();
    if (_profileInfo->TutorialIndex() == int(Tutorials::buyCamouflage) && HasCamouflage())
        Accomplish(Tutorials::buyCamouflage);
}

bool GoToPatternShopTutorial::HasCamouflage() const {
    const auto& units = _profileInfo->vehicleUpgrades;
    if (_profileInfo->CurrentVehicle() == UNIT_WITH_OWN_PATTERN) {
        const auto* upgrades = units.Find(UNIT_WITH_OWN_PATTERN);
        return upgrades && (*upgrades)->OwnedCamouflages().size() > 1;
    }
    return std::ranges::any_of(units, [](const auto& unit) { return !unit.second->OwnedCamouflages().empty(); });
}

bool GoToPatternShopTutorial::HasEnoughMoneyToBuyCamouflage() const {
    std::optional<int> pattern = FindAffordablePattern(PriceCurrency::Silver, _profileInfo->Silver());
    if (!pattern) pattern = FindAffordablePattern(PriceCurrency::Gold, _profileInfo->Gold());
    if (pattern) *NeededPatternCellId = *pattern;
    return pattern.has_value();
}

void GoToPatternShopTutorial::InstantiateTutorialParts() {
    AddGuide("tutorialMessage_3");
    AddButtonArrow(TutorialsController::MainMenuButtons().PatternShopBtn());
}

// ---- the purchase

bool BuyPatternTutorial::IsActive() {
    if (!GoToPatternShopTutorial::IsActive() || !PatternShop::Instance) return false;
    const BodykitShopItemCell* cell = PatternShop::FindCell(PatternShop::Instance->BodyKitInViewId());
    const auto* item = cell ? cell->GetItem<Novaru::Core::Shops::IShopItemData>() : nullptr;
    if (!item) return false;
    return *CanBuySelectedCamouflage = !item->LockCondition() && !item->IsForVip() && !item->IsComingSoon();
}

void BuyPatternTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<BodyKitSelectedMessage>();
}

void BuyPatternTutorial::InstantiateTutorialParts() {
    AddBuyButtonArrow(MenuController::Instance->rentBox->BtnBuy()->Owner());
}

void GoToBattleAfterBuyingCamoTutorial::InstantiateTutorialParts() {
    AddButtonArrow(TutorialsController::MainMenuButtons().GoToBattleBtn());
}

void GoToBattleAfterBuyingCamoTutorial::CamouflageBoughtMessageHandler() {
    Tutorial::CamouflageBoughtMessageHandler();
    _messageBrokerGlobal->Publish(TutorialCamouflageBoughtMessage{});
}
