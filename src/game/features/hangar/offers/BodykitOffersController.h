#pragma once
#include "game/features/hangar/offers/ListedOffersController.h"

class Bodykit;

namespace Novaru::SubCore::SpecialOffers {

/// The base of the controllers of patterns and of weapons, whose prices and ownership follow the current unit.
class BodykitOffersController : public ListedOffersController {
protected:
    /// The options' list; null if they have none.
    virtual const engine::Json& OffersList() const = 0;
    /// Looks the item up in the catalogue, since the two shops share one table of cells. Logs an unknown id, and
    /// returns null.
    virtual std::shared_ptr<Bodykit> FindItem(int itemId) const = 0;
    /// Whether the item's shop lists it for the current unit.
    virtual bool IsListed(int itemId) const = 0;
    virtual ShopOffer& CreateOfferFor(int itemId) = 0;

    void ParseOffers() override;
    std::optional<Price> GetOfferPrice(const JsonPrefs& entry) const override;
    bool IsAdvertised(const SpecialOffer& offer) const override;
};

}  // namespace Novaru::SubCore::SpecialOffers
