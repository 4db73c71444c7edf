/*
 * Builds the frames for discounted VIP products and tells whether such a product is on sale. It
 * starts on `VipOffersInstantiatedMessage`, not on the hangar's start, because `ParseOffers`
 * accepts only products that `VipManager` already has among its offers. The results are kept by
 * product id in `_vipSpecialOffers`, as the base's table takes item ids.
 */
#include "game/features/hangar/offers/VipOffersController.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/features/hangar/bank/vip/VipManager.h"
#include "game/features/hangar/offers/frames/VipSpecialOffer.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"

using namespace Novaru::SubCore::SpecialOffers;
using namespace Novaru::Core::Prices::Common;
using Novaru::Global::Messages::VipOffersInstantiatedMessage;

COMPONENT(VipOffersController);

bool VipOffersController::CheckIfVipOfferOnSale(std::string_view productId) const {
    const auto offer = _vipSpecialOffers.find(productId);
    // An offer that has run out stays in the map until the next rebuild, so being found is not
    // enough.
    return offer != _vipSpecialOffers.end() && offer->second->Remain() > 0;
}

void VipOffersController::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<VipOffersInstantiatedMessage>().Subscribe(
        engine::On<&SpecialOffersController::Init>(this));
}

/// The product's cost in real money stands in for a price.
std::optional<Price> VipOffersController::GetOfferPrice(const JsonPrefs& entry) const {
    const auto& prices = VipManager::Instance->VipPrices;
    const auto found = std::ranges::find(prices, entry.ValueString("id"), &VipPrice::IapId);
    if (found == prices.end()) return {};
    // Gold is only nominal here: `SortByValue` orders by the number alone.
    return Price(engine::ToInt(found->NovaruProduct().CostForPlayer), PriceCurrency::Gold);
}

void VipOffersController::ParseOffers() {
    const engine::Json& list = _gameData->discounts.vipsOffersList;
    if (list.IsNull()) return;
    // The map refers to components that `ClearOffers` destroys, so both are emptied together. Ids
    // left over would also make the loop below skip their products as duplicates.
    _vipSpecialOffers.clear();
    ClearOffers();
    Records records = GetOffersDataFromList(list);
    SortByValue(records);
    for (const SpecialOfferData& record : records) {
        const std::string& id = record.NovaruKey;
        if (record.DurationDiff <= 0 || _vipSpecialOffers.contains(id)) continue;
        if (!VipManager::Instance->vipOffers.contains(id)) continue;
        auto& offer = CreateOffer<VipSpecialOffer>(SpecialOfferType::VipOffer, id);
        offer.Initialize(id, record.DurationDiff, record.EndTime, *offer.Owner().Get<SpecialOfferPrefab>());
        _vipSpecialOffers[id] = &offer;
    }
}
