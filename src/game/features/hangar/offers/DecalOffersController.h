#pragma once
#include "game/features/hangar/offers/BodykitOffersController.h"

namespace Novaru::SubCore::SpecialOffers {

/// The offers of the weapon shop.
class DecalOffersController : public BodykitOffersController {
public:
    static inline engine::Ref<DecalOffersController> Instance;

protected:
    void OnWake() override;
    const engine::Json& OffersList() const override;
    std::shared_ptr<Bodykit> FindItem(int itemId) const override;
    bool IsListed(int itemId) const override;
    ShopOffer& CreateOfferFor(int itemId) override;
};

}  // namespace Novaru::SubCore::SpecialOffers
