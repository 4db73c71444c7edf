#include "game/features/hangar/offers/BodykitOffersController.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Discounts.h"
#include "game/features/hangar/offers/frames/SpecialOffer.h"
#include "game/state/catalogue/items/Bodykit.h"

using namespace Novaru::SubCore::SpecialOffers;
using Novaru::Core::Prices::Common::Price;

COMPONENT(BodykitOffersController);

bool BodykitOffersController::IsAdvertised(const SpecialOffer& offer) const { return offer.IsOffered(); }

std::optional<Price> BodykitOffersController::GetOfferPrice(const JsonPrefs& entry) const {
    const auto item = FindItem(entry.ValueInt("id", -1));
    const auto price = item ? item->Price() : std::nullopt;
    if (!price) return {};
    return Price(Discounts::Truncated<float>(price->value, entry.ValueInt("discount", -1)), price->currency);
}

void BodykitOffersController::ParseOffers() {
    if (OffersList().IsNull()) return;
    ClearOffers();
    Records records = GetOffersDataFromList(OffersList());
    SortByValue(records);
    for (const SpecialOfferData& record : records) {
        const auto item = FindItem(record.Id);
        if (Offers().contains(record.Id) || item->LockCondition()) continue;
        if ((item->IsHidden() || item->IsSpecial()) && !IsListed(record.Id)) continue;
        AddShopOffer(CreateOfferFor(record.Id), record, item->IsForVip());
    }
}
