#include "game/features/hangar/offers/VipOffersController.h"

#include "game/state/config/ServerClock.h"

using Novaru::SubCore::SpecialOffers::VipOffersController;

COMPONENT(VipOffersController);

bool VipOffersController::CheckIfVipOfferOnSale(std::string_view productId) const {
    const auto offer = vipSpecialOffers.find(productId);
    return offer != vipSpecialOffers.end() && offer->second - ServerClock::CorrectedCurrentTimeStamp() >= 1;
}
