#pragma once
#include "game/features/hangar/offers/SpecialOffersController.h"

namespace Novaru::SubCore::SpecialOffers {

/// The offers for crews. They come from the crews' catalogue, not from a list of the options.
class CrewOffersController : public SpecialOffersController {
public:
    static inline engine::Ref<CrewOffersController> Instance;

protected:
    void OnWake() override;
    void ParseOffers() override;
    Records GetOffersDataFromList(const engine::Json& unused) const override;
    std::optional<Price> GetOfferPrice(const JsonPrefs&) const override { return {}; }
    bool IsAdvertised(const SpecialOffer& offer) const override;
    bool IsAdvertisedByShop() const override;

private:
    void PageChangedHandler(const std::string& page);

    int _bigFramesCount = 2;
    engine::Ref<engine::SceneObject> _crewsTile;
};

}  // namespace Novaru::SubCore::SpecialOffers
