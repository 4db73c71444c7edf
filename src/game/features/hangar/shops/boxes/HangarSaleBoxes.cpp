/*
 * Shows the old price struck through and hands the offer's price to the base box, whose Price()
 * then returns it. The buying box looks the offer up itself, while the rent box depends on an
 * earlier SetDiscountPrice.
 */
#include "game/features/hangar/shops/boxes/HangarSaleBoxes.h"

#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/ui/prices/OldPriceRenderer.h"

using Novaru::SubCore::SpecialOffers::VehicleOffersController;

COMPONENT(HangarSaleBuyingBox, _oldPrice);
COMPONENT(HangarSaleRentBox, _oldPrice);

void HangarSaleBuyingBox::SetPrice(const PriceValue& price) {
    const auto discountPrice = VehicleOffersController::SalePriceOf(Shop::VehicleInViewId());
    // Leaves before either price is touched, so the box keeps what it showed.
    if (!discountPrice) return;
    SetOldPrice(price);
    HangarBuyingBox::SetPrice(*discountPrice);
}

void HangarSaleBuyingBox::SetOldPrice(const PriceValue& price) { _oldPrice->SetOldPrice(price); }

void HangarSaleRentBox::SetPrice(const PriceValue& price) {
    _oldPrice->SetOldPrice(price);
    HangarRentBox::SetPrice(_discountPrice.value_or(price));
}
