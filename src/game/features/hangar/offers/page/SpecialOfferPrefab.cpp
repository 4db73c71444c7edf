/*
 * Registers the elements of the offers page with the engine, and has the page laid out again when
 * a frame appears or disappears.
 */
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/offers/page/SpecialOffersPage.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

using namespace Novaru::SubCore::SpecialOffers;

COMPONENT(ISpecialOffersPagePrefab);
COMPONENT(SpecialOffersSeparatorPrefab);
COMPONENT(SpecialOfferPrefab, offerType, priceRenderer, oldPriceRenderer, sprProduct, lblBuy, info, lblName, btnBuy,
          vipLabel, saleSticker, _formatSpriteName);

void SpecialOfferPrefab::SetActive(bool isActive) {
    // Offers call this at each update, so an unchanged state returns before the costly layout of
    // all frames.
    if (Owner().IsActive() == isActive) return;
    Owner().SetActive(isActive);
    SpecialOffersPage::Instance->RepositionFrames();
}
