/*
 * Leads the player through buying a second vehicle: to the shop, to the suggested cell, to the buy
 * button and then to battle. CheckMoney picks the unit and stores it with the verdict on money in
 * static values that the steps share, and each step's IsActive reads them. The steps for choosing
 * and buying also compare the suggestion with the last selected unit, so selecting it ends the one
 * and starts the other.
 */
#include "game/features/hangar/tutorial/steps/VehicleSteps.h"

#include "engine/interface/Sprite.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/state/catalogue/items/IShopItemData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(GoToVehicleShopTutorial);
COMPONENT(SelectVehicleTutorial);
COMPONENT(BuyVehicleTutorial);
COMPONENT(GoToBattleAfterBuyingVehicleTutorial);

namespace {
constexpr int FIRST_UNIT = 1, UNCOUNTED_UNIT = 21;

/// The shop's first unit in this currency, if the money buys it.
std::optional<int> FindAffordableUnit(PriceCurrency currency, int money) {
    for (const auto& [unitId, cell] : VehicleShop::Selectors()) {
        const auto price = cell->GetItem<Novaru::Core::Shops::IShopItemData>()->Price();
        // Skips the first unit and those without a price or in the other currency. The first one
        // left decides alone: with 50 gold and units at 80 and then 30, the answer is none.
        if (unitId == FIRST_UNIT || !price || price->currency != currency) continue;
        return price->value <= money ? std::optional(unitId) : std::nullopt;
    }
    return std::nullopt;
}
}  // namespace

// ---- the way to the shop

void GoToVehicleShopTutorial::Init() {
    // Runs before the base class starts the step, so that the shared values are already set when
    // IsActive is asked.
    CheckMoney();
    Tutorial::Init();
}

void GoToVehicleShopTutorial::ProfileInfoLoadedFromServerMessageHandler() {
    CheckMoney();
    Refresh();
}

void GoToVehicleShopTutorial::CheckMoney() const {
    // An empty shop says nothing about prices, so the earlier results stay.
    if (VehicleShop::Selectors().empty()) return;
    // Gold goes first, and silver is tried only when no unit for gold can be suggested. If neither
    // fits, the former suggestion stays, and only the flag tells that it cannot be paid for.
    std::optional<int> unit = FindAffordableUnit(PriceCurrency::Gold, _profileInfo->Gold());
    if (!unit) unit = FindAffordableUnit(PriceCurrency::Silver, _profileInfo->Silver());
    if (unit) *NeededShopVehicleCellId = *unit;
    *HasEnoughMoneyToBuyVehicle = unit.has_value();
}

bool GoToVehicleShopTutorial::HasOtherVehicles() const {
    const auto isCounted = [](const auto& unit) { return unit.second->vehicleId != UNCOUNTED_UNIT; };
    // More than one, because the player's first vehicle counts too. Owning units 1 and 21 gives a
    // count of 1, so the lesson still applies.
    return std::ranges::count_if(_profileInfo->vehicleUpgrades, isCounted) > 1;
}

void GoToVehicleShopTutorial::InstantiateTutorialParts() {
    engine::SceneObject& character = AddCharacter();
    const glm::vec2 size = character.Get<TutorialSprite>()->Sprite().Owner().Size();
    AddMessage(character, "tutorialMessage_4", size.x + _tutorialSettigns->MessageXOffset(),
               size.y + _tutorialSettigns->MessageYOffset());
    AddButtonArrow(TutorialsController::MainMenuButtons().VehicleShopBtn());
}

void GoToVehicleShopTutorial::OnUnitSelected(const UnitSelectedMessage& message) {
    _selectedVehicleCellId = message.UnitId;
    Refresh();
}

// ---- the choice

bool SelectVehicleTutorial::IsActive() {
    return IsAffordable() && _selectedVehicleCellId != *NeededShopVehicleCellId && !_justInstalledVehicle;
}

void SelectVehicleTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<UnitShopFilledMessage, &SelectVehicleTutorial::OnShopFilled>();
    Subscribe<UnitInstalledMessage, &SelectVehicleTutorial::OnUnitInstalled>();
    Subscribe<UnitSelectedMessage, &SelectVehicleTutorial::OnUnitSelected>();
}

void SelectVehicleTutorial::OnShopFilled() {
    // The suggested unit may have no cell in the shop; the arrow then gets a null target.
    const auto* cell = VehicleShop::FindCell(*NeededShopVehicleCellId);
    PlaceCellArrow(cell ? &cell->Owner() : nullptr);
}

void SelectVehicleTutorial::OnUnitInstalled() {
    // Nothing in this class clears the flag, so after an installation this step stays inactive
    // even if another cell is selected.
    _justInstalledVehicle = true;
    Refresh();
}

// ---- the purchase

void BuyVehicleTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<UnitInstalledMessage>();
    Subscribe<UnitSelectedMessage, &BuyVehicleTutorial::OnUnitSelected>();
}

void BuyVehicleTutorial::InstantiateTutorialParts() {
    AddBuyButtonArrow(MenuController::Instance->buyingBox->BtnBuy()->Owner(), GetYPosCorrection());
}

void GoToBattleAfterBuyingVehicleTutorial::InstantiateTutorialParts() {
    AddButtonArrow(TutorialsController::MainMenuButtons().GoToBattleBtn());
}
