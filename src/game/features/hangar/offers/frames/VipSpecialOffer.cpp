/*
 * Adds extra days to one lot of the VIP shop and shows them in two places, on that lot and in the
 * frame on the offers page. Initialize finds the lot by its product and lets the base class fill
 * the frame. From then on SetInfo switches the lot between its special and its usual look, and the
 * frame copies its numbers from the lot.
 */
#include "game/features/hangar/offers/frames/VipSpecialOffer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/bank/vip/VipManager.h"
#include "game/features/hangar/bank/vip/VipOfferPrefab.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

using Novaru::Global::Messages::VipShopOpenMessage;
using Novaru::SubCore::SpecialOffers::VipSpecialOffer;

COMPONENT(VipSpecialOffer);

void VipSpecialOffer::Initialize(std::string productId, int diffDurationDays, UnixTimeStamp endTime,
                                 SpecialOfferPrefab& offerFrame) {
    // The product, the days and the lot must be stored before InitializeOfferFrame, since the
    // setters it calls read them.
    _productId = std::move(productId);
    _diffDurationDays = diffDurationDays;
    _vipOfferFrame = VipManager::Instance->vipOffers.at(_productId);
    InitializeOfferFrame(endTime, offerFrame);
}

void VipSpecialOffer::DoSubscription() {
    SpecialOffer::DoSubscription();
    // Opening the VIP shop brings the lot up to date again.
    _messageBrokerGlobal->Receive<VipShopOpenMessage>().Subscribe(engine::On<&VipSpecialOffer::SetInfo>(this));
}

bool VipSpecialOffer::IsLimited() const { return _profileInfo->IsVipDiscountLimitReached(); }

void VipSpecialOffer::UpdateItem() {
    SpecialOffer::UpdateItem();
    SetInfo();
}

void VipSpecialOffer::SetInfo() {
    // An ended or used-up offer only resets the lot. The frame's texts can stay, because
    // UpdateItem hides the frame.
    if (!IsOffered()) return _vipOfferFrame->EndSpecialOffer();
    // The lot changes first, and the old price and days are then read from it, so both places
    // agree.
    _vipOfferFrame->ShowSpecialOffer(_diffDurationDays);
    _offerFrame->oldPriceRenderer->SetOldPriceAmount(_vipOfferFrame->oldPriceRenderer->OldPriceAmount());
    _offerFrame->info->SetText(std::to_string(_vipOfferFrame->DaysNow()));
}

void VipSpecialOffer::SetPrice() {
    ui::TextMesh& amount = _offerFrame->priceRenderer->Amount();
    amount.SetText(PriceLocalizationAgent::GetLocalizedString(_productId, amount));
}

void VipSpecialOffer::SetOfferSaleSticker() {
    // The sticker's number is a count of days, not a percentage: 3 extra days give 3.
    _offerFrame->saleSticker->SetTextWithFormatString(_diffDurationDays, Localizer::Instance->GetText("lblFree"));
}
