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
    bool IsAdvertised(const SpecialOffer& offer) const override;
    bool IsAdvertisedByShop() const override;

private:
    static Records OffersOfCatalogue();
    void PageChangedHandler(const std::string& page);

    int _bigFramesCount = 2;
    engine::Ref<engine::SceneObject> _crewsTile;
};

}  // namespace Novaru::SubCore::SpecialOffers
