#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::Engine {

/// What every offer of a sale has: the catalogue's item or the store's product, and its end.
struct CommonOffer {
    explicit CommonOffer(const JsonPrefs& offer);

    std::string id;
    double endTime;            // on the corrected server clock; -1 if none was given
    std::optional<int> IdInt;  // the id, where it is nothing but digits
    std::string IdString;
};

/// More days in a VIP pack.
struct DiscountVipOffer : CommonOffer {
    explicit DiscountVipOffer(const JsonPrefs& offer)
        : CommonOffer(offer), durationDiff(offer.ValueInt("durationDiff")) {}

    int durationDiff;
};

/// Another amount in one of the bank's packs.
struct DiscountBankOffer : CommonOffer {
    explicit DiscountBankOffer(const JsonPrefs& offer) : CommonOffer(offer), price(offer.ValuePrice("price")) {}

    std::optional<Prices::Common::Price> price;
};

/// A percentage discount on an item of the catalogue.
struct CommonOfferDiscount : CommonOffer {
    explicit CommonOfferDiscount(const JsonPrefs& offer)
        : CommonOffer(offer), discount(offer.ValueInt("discount", -1)) {}

    int discount;  // -1 if none was given
};

using DiscountTankOffer = CommonOfferDiscount;
using DiscountDecalOffer = CommonOfferDiscount;
using DiscountPatternOffer = CommonOfferDiscount;
using DiscountCrewOffer = CommonOfferDiscount;
using DiscountDecorationOffer = CommonOfferDiscount;

}  // namespace Novaru::Core::Engine
