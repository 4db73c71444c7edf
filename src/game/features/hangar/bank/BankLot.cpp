/*
 * Fills one lot of the bank and keeps its amount, old price and bonus sticker up to date. Init
 * looks the product up by UnibillerItemId, which must be set before, and then runs CorrectionPrice
 * at once and at a fixed interval. CorrectionPrice chooses between the running offer and the list
 * price and hands the free amount to SetSaleStickerText. A click buys the same UnibillerItemId.
 */
#include "game/features/hangar/bank/BankLot.h"

#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/offers/BankOffersController.h"
#include "game/features/hangar/offers/frames/BankOffer.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/alignment/HorizontalLayout.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"

using Novaru::Core::Prices::Common::PriceCurrency;
using Novaru::SubCore::SpecialOffers::BankOffersController;

RECORD(EffectsDictionaryItem, ID, Effect);
COMPONENT(BankLot, _priceRenderer, _oldPriceRenderer, _saleSticker, _localizedPrice, _timer, _mainSprite,
          _horizontalLayouts, _extraFreeCustomColor, _objectsActivatedForGold, _objectsActivatedForSilver, _effects,
          OnClick);

static constexpr double REFRESH_SECONDS = 2;

void BankLot::Init() {
    const BankData::Item item = _bankData->Find(UnibillerItemId);
    if (!item) return;
    _mainSprite->SetImage(ui::Image::Named(item->SpriteName()));
    _mainSprite->SetColor(ui::Color(item->FullPrice().SpriteName()));
    _localizedPrice->SetText(PriceLocalizationAgent::GetLocalizedString(UnibillerItemId, *_localizedPrice));
    ShowCurrency(item->currency);

    // Captures item by value, because the interval calls this long after Init has returned. The
    // limit is read anew each time, so a lot drops its offer soon after the player reaches it.
    const auto refresh = [this, item] { CorrectionPrice(*item, IsLimitIsReached()); };
    refresh();
    // A repeated Init refreshes at once but starts no second interval beside the active one.
    if (!_streams.IsActive()) _streams = engine::Interval(REFRESH_SECONDS).Subscribe(engine::On(this, refresh));
    for (const auto& layout : _horizontalLayouts)
        if (layout) layout->Align();
}

void BankLot::ShowCurrency(PriceCurrency currency) {
    MiscTools::SetObjectsActivity(_objectsActivatedForGold, currency == PriceCurrency::Gold);
    MiscTools::SetObjectsActivity(_objectsActivatedForSilver, currency == PriceCurrency::Silver);
}

bool BankLot::IsLimitIsReached() const {
    const BankData::Item item = _bankData->Find(UnibillerItemId);
    if (!item) return false;
    // Every currency other than gold is judged by the silver limit.
    return item->currency == PriceCurrency::Gold ? _profileInfo->IsGoldDiscountLimitReached()
                                                 : _profileInfo->IsSilverDiscountLimitReached();
}

// An offer counts only while it has time left and the limit is not reached. If the full value is
// 1000 and the offer's value 1500, the price shows the offer, the old price appears and the
// sticker gets 1500 - 1000 = 500.
void BankLot::CorrectionPrice(const BankItemPrice& lot, bool isLimitReached) {
    const auto& offers = BankOffersController::GetBankOffersByCurrency(lot.currency);
    const auto offer = offers.find(lot.novaruId);
    const bool hasOffer = offer != offers.end() && offer->second->Remain() > 0 && !isLimitReached;
    // During a sale, a lot without a running offer passes 0 to the sticker, which hides its usual
    // bonus, provided that its currency has any offers.
    const bool hidesBonus = BankOffersController::Instance->AnyItemIsOnSale() && !offers.empty();

    _priceRenderer->SetPrice(hasOffer ? offer->second->Price() : lot.FullPrice());
    if (_oldPriceRenderer) _oldPriceRenderer->SetActive(hasOffer);
    if (_oldPriceRenderer && hasOffer) _oldPriceRenderer->SetOldPrice(lot.FullPrice());
    if (hasOffer) SetSaleStickerText(offer->second->Price().value - lot.FullPriceValue());
    else SetSaleStickerText(hidesBonus ? 0 : lot.ExtraFreeValue());
}

/// Hides the sticker if nothing is free.
void BankLot::SetSaleStickerText(int freeAmount) {
    if (!_saleSticker) return;
    _saleSticker->SetActive(freeAmount > 0);
    // The sticker may just have been switched off, so the search has to include inactive objects.
    const auto* label = _saleSticker->Owner().GetBelow<ui::TextMesh>(engine::Inactive::Too);
    _saleSticker->SetTextWithFormatString(
        MiscTools::GetCultureSpecificFormatOfNumber(freeAmount, _gameData->cultureInfo),
        label && label->HasColors() ? HelpTools::ToColorCodeString(_extraFreeCustomColor) : "",
        Localizer::Instance->GetText("lblFree"));
}

// The currency comes from the source's price renderer, so the source needs its price set first, as
// CorrectionPrice does.
void BankLot::Copy(const BankLot& source) {
    _localizedPrice->SetText(source._localizedPrice->Text());
    _objectsActivatedForGold = source._objectsActivatedForGold;
    _objectsActivatedForSilver = source._objectsActivatedForSilver;
    ShowCurrency(source._priceRenderer->Price().currency);
}

void BankLot::ActivateEffects() {
    const auto entry = std::ranges::find(_effects, UnibillerItemId, &EffectsDictionaryItem::ID);
    // A product without an entry is normal and passes silently; an entry without an object is
    // logged.
    if (entry == _effects.end()) return;
    if (entry->Effect) entry->Effect->SetActive(true);
    else engine::LogInfo("Эффект не найден: ID({})", UnibillerItemId);
}

void BankLot::SetTimerValue(std::string newValue) {
    if (_timer) _timer->SetText(std::move(newValue));
}

void BankLot::OnClick(engine::Ref<ui::TouchItem> button) {
    // A swipe over the lots that ends on a button must not start a purchase.
    if (!Bank::Instance->IsSwiping()) Buy(UnibillerItemId, button);
}
