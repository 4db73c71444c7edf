#pragma once
#include "game/features/hangar/offers/SpecialOffersController.h"

class JsonPrefs;

namespace Novaru::SubCore::SpecialOffers {

/// The base of the controllers whose offers come from a list of the options' "DiscountOfferItems".
class ListedOffersController : public SpecialOffersController {
protected:
    /// The price by which an entry is sorted; an entry without one is skipped.
    virtual std::optional<Price> GetOfferPrice(const JsonPrefs& entry) const = 0;
    Records GetOffersDataFromList(const engine::Json& list) const;
};

}  // namespace Novaru::SubCore::SpecialOffers
