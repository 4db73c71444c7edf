/*
 * Holds what offers on shop items share: the discount, the discounted price and the item's cell.
 * Loaded shop info leads to `UpdateItem`, which renews the prices, then the frame, then the sale
 * shown on the cell. Derived offers hand in their prices through `ShowPrices`.
 */
#include "game/features/hangar/offers/frames/ShopOffer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/prices/Discounts.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/shops/cells/ShopItemCell.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

using Novaru::Global::Messages::ShopInfoLoadedFromServerMessage;
using Novaru::SubCore::SpecialOffers::ShopOffer;

COMPONENT(ShopOffer);

void ShopOffer::Initialize(int id, int discount, UnixTimeStamp endTime, SpecialOfferPrefab& offerFrame) {
    _id = id;
    // Keeps the discount within 0 to 100, so a configured 120 counts as 100.
    _discount = Discounts::Clamp(discount);
    SetShopItem();
    InitializeOfferFrame(endTime, offerFrame);
}

void ShopOffer::DoSubscription() {
    _messageBrokerGlobal->Receive<ShopInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&ShopOffer::UpdateItem>(this));
}

/// Prices may follow the current unit, so they are shown anew.
void ShopOffer::UpdateItem() {
    SetPrice();
    SpecialOffer::UpdateItem();
    // Once the item is no longer offered, the cell is given no sale price.
    if (_itemCell) _itemCell->SetSale(IsOffered() ? _discountPrice : std::nullopt, _discount);
}

void ShopOffer::SetOfferSaleSticker() { _offerFrame->saleSticker->SetTextWithFormatString(_discount); }

void ShopOffer::ShowPrices(const std::optional<Price>& fullPrice, const std::optional<Price>& discountPrice) {
    // Stored even when missing, so that the price for a previous unit does not linger; the
    // renderers are then left untouched.
    _discountPrice = discountPrice;
    if (!fullPrice || !discountPrice) return;
    _offerFrame->oldPriceRenderer->SetOldPrice(*fullPrice);
    _offerFrame->priceRenderer->SetPrice(*discountPrice);
}
