#include "game/features/hangar/offers/ListedOffersController.h"

#include "game/common/data/JsonPrefs.h"

using namespace Novaru::SubCore::SpecialOffers;

COMPONENT(ListedOffersController);

SpecialOffersController::Records ListedOffersController::GetOffersDataFromList(const engine::Json& list) const {
    Records records;
    for (const engine::Json& item : list.Items()) {
        const JsonPrefs entry(item);
        records.push_back({.Id = entry.ValueInt("id", -1),
                           .NovaruKey = entry.ValueString("id"),
                           .Price = GetOfferPrice(entry),
                           .Discount = entry.ValueInt("discount", -1),
                           .DurationDiff = entry.ValueInt("durationDiff"),
                           .EndTime = {entry.ValueDouble("endTime", -1)}});
    }
    return records;
}
