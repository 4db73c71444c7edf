/*
 * Guides the player to the suggested pattern in the shop. Filling the shop places the arrow, and
 * each selection updates the remembered id and refreshes the step, which ends once the suggested
 * pattern is selected or the selected one can be bought.
 */
#include "game/features/hangar/tutorial/steps/SelectPatternTutorial.h"

#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"

using namespace Novaru::Global::Messages;

COMPONENT(SelectPatternTutorial);

bool SelectPatternTutorial::IsActive() {
    return IsPatternWanted() && _selectedPatternCellId != *NeededPatternCellId && !*CanBuySelectedCamouflage;
}

void SelectPatternTutorial::DoMessageBrokerSubscriptions() {
    Tutorial::DoMessageBrokerSubscriptions();
    Subscribe<BodyKitSelectedMessage>();  // with which the buy step learns whether the pattern can be bought
    Subscribe<PatternShopFilledMessage, &SelectPatternTutorial::OnShopFilled>();
    Subscribe<PatternSelectedMessage, &SelectPatternTutorial::OnPatternSelected>();
}

void SelectPatternTutorial::OnShopFilled() {
    // Without enough money, or without such a cell, the arrow gets a null target.
    const auto* cell = HasEnoughMoneyToBuyCamouflage() ? PatternShop::FindCell(*NeededPatternCellId) : nullptr;
    PlaceCellArrow(cell ? &cell->Owner() : nullptr);
}

void SelectPatternTutorial::OnPatternSelected(const PatternSelectedMessage& message) {
    _selectedPatternCellId = message.PatternId;
    Refresh();
}
