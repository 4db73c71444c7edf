/*
 * Shows how many days a lot of the VIP shop brings and starts its purchase on a click. The regular
 * duration is drawn first; for a VIP, a delayed check may replace it with a renewal's longer time.
 * A special offer takes precedence: while its flag is set, ShowDuration leaves the labels alone,
 * and ending it draws the regular state again.
 */
#include "game/features/hangar/bank/vip/VipOfferPrefab.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Clock.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/offers/VipOffersController.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/alignment/HorizontalLayout.h"
#include "game/ui/prices/OldPriceRenderer.h"

using engine::On;
using Novaru::Global::Messages::VipStatusUpdatedMessage;
using Novaru::SubCore::SpecialOffers::VipOffersController;

COMPONENT(VipOfferPrefab, expirationLable, oldPriceRenderer, durationAligner, specialOfferIsAcive, _localizedPrice,
          _mainSprite, OnClick);

static constexpr double RENEWAL_DELAY = 0.3;

void VipOfferPrefab::Initialize(engine::Arguments parameters) {
    currentStoreId = std::get<std::string>(parameters[1]);
    VipDurationDays = std::get<int>(parameters[2]);
    OfferIapId = std::get<std::string>(parameters[4]);

    Owner().SetName(OfferIapId);
    _localizedPrice->Owner().SetName(fmt::format("lblBuyVip{0}", VipDurationDays));
    expirationLable->Owner().SetName(fmt::format("lblVipOfferTime{0}", VipDurationDays));
    _mainSprite->SetImage(ui::Image::Named(std::get<std::string>(parameters[0])));
    // The price text in slot 3 is not read: the label asks for the price by product id, so
    // OfferIapId must be set by now.
    _localizedPrice->SetText(PriceLocalizationAgent::GetLocalizedString(OfferIapId, *_localizedPrice));
    ShowDuration();
}

void VipOfferPrefab::OnWake() {
    _messageBrokerGlobal->Receive<VipStatusUpdatedMessage>().Subscribe(On<&VipOfferPrefab::ShowDuration>(this));
}

void VipOfferPrefab::ShowDays(std::int64_t days) {
    // Kept together with the label, so that DaysNow agrees with what the player sees.
    _daysNow = days;
    expirationLable->SetText(std::to_string(days));
}

void VipOfferPrefab::ShowDuration() {
    if (specialOfferIsAcive) return;
    ShowDays(VipDurationDays);
    oldPriceRenderer->SetActive(false);
    if (_profileInfo->IsPlayerVIP()) engine::CallLater(On<&VipOfferPrefab::CheckRenewal>(this), RENEWAL_DELAY);
}

void VipOfferPrefab::ShowSpecialOffer(int extraDays) {
    specialOfferIsAcive = true;
    oldPriceRenderer->SetActive(true);
    oldPriceRenderer->SetOldPriceAmount(std::to_string(VipDurationDays));
    ShowDays(std::int64_t(VipDurationDays) + extraDays);
}

void VipOfferPrefab::EndSpecialOffer() {
    // Without a running offer this does nothing. The flag is cleared first, because ShowDuration
    // returns early while it is set.
    if (!std::exchange(specialOfferIsAcive, false)) return;
    ShowDuration();
    Align();
}

void VipOfferPrefab::CheckRenewal() {
    const int* seconds = _gameData->vipRenewalOffer.Find(OfferIapId);
    const bool hasOffer = VipOffersController::Instance->CheckIfVipOfferOnSale(currentStoreId) &&
                          !_profileInfo->IsVipDiscountLimitReached();
    // Checked when the delay is over, since the lot may have been hidden or an offer may have
    // begun meanwhile. Less than a full day is no renewal.
    if (!seconds || *seconds < Clock::DAY_SECONDS || !Owner().IsActiveInScene() || hasOffer) return;
    // Part days are dropped: 2,851,200 seconds give 33 days, shown beside the regular 30 of a
    // 30-day lot.
    const int days = *seconds / Clock::DAY_SECONDS;
    oldPriceRenderer->SetActive(days > 1);
    oldPriceRenderer->SetOldPriceAmount(std::to_string(VipDurationDays));
    ShowDays(days);
    engine::CallLater(On<&VipOfferPrefab::Align>(this), RENEWAL_DELAY);
}

void VipOfferPrefab::Align() {
    if (durationAligner && Owner().IsActiveInScene()) durationAligner->Align();
}

void VipOfferPrefab::OnClick(engine::Ref<ui::TouchItem> button) {
    if (!VipShopPage::Instance->IsSwiping()) Buy(OfferIapId, button);
}
