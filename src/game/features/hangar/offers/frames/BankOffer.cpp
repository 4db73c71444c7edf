/*
 * Shows an offer in which a bank product gives a larger amount for its usual store price. The
 * product id ties the parts together: bank data, the store's price text and the purchase are all
 * reached through `_novaruKey`. The buy button carries the store price, while the two price
 * renderers compare the amounts.
 */
#include "game/features/hangar/offers/frames/BankOffer.h"

#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/bank/BankLot.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

using Novaru::Core::Prices::Common::PriceCurrency;
using Novaru::SubCore::SpecialOffers::BankOffer;

COMPONENT(BankOffer);

// The key and the amount are stored before the frame is set up, since the setters below read them.
void BankOffer::Initialize(std::string productId, Amount price, UnixTimeStamp endTime, SpecialOfferPrefab& offerFrame) {
    _novaruKey = std::move(productId);
    _price = price;
    InitializeOfferFrame(endTime, offerFrame);
}

// Gold and silver have separate limits in the profile; an amount that is not silver is checked
// against the gold one.
bool BankOffer::IsLimited() const {
    return _price.currency == PriceCurrency::Silver ? _profileInfo->IsSilverDiscountLimitReached()
                                                    : _profileInfo->IsGoldDiscountLimitReached();
}

void BankOffer::UpdateItem() {
    // The product's lot may not exist; then only the frame is updated.
    if (const auto& lot = _bankData->Find(_novaruKey)->bankLot) lot->Get<BankLot>()->Init();
    SpecialOffer::UpdateItem();
}

void BankOffer::SetBtn() {
    _offerFrame->lblBuy->SetText(PriceLocalizationAgent::GetLocalizedString(_novaruKey, *_offerFrame->lblBuy));
}

void BankOffer::SetPrice() {
    _offerFrame->priceRenderer->SetPrice(_price);
    _offerFrame->oldPriceRenderer->SetOldPrice(_bankData->Find(_novaruKey)->FullPrice());
}

void BankOffer::SetSprite() {
    _offerFrame->sprProduct->SetImage(ui::Image::Named(_bankData->Find(_novaruKey)->SpriteName()));
}

void BankOffer::SetOfferSaleSticker() {
    // The sticker shows the extra amount, not a percentage: 1200 during the offer against the
    // usual 1000 gives 200.
    const int extra = _price.value - _bankData->Find(_novaruKey)->FullPriceValue();
    _offerFrame->saleSticker->SetTextWithFormatString(
        MiscTools::GetCultureSpecificFormatOfNumber(extra, _gameData->cultureInfo),
        Localizer::Instance->GetText("lblFree"));
}
