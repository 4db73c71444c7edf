#include "game/features/hangar/offers/FlashSaleController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Clock.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/offers/BankOffersController.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Core::Prices::Common::PriceCurrency;
using Novaru::SubCore::SpecialOffers::BankOffersController;

COMPONENT(FlashSaleController, _wrapper, _buttonInRightPanel, _lotSprites, _lotPriceRenderers, _lotOldPriceRenderers,
          _timers);

/// The preference that is 1 once the running sale's notice has been shown.
static constexpr auto NEW_FLASH_SALE_FLAG = "FlashSaleIsShowed";

void FlashSaleController::OnWake() {
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<SpecialOffersInitializedMessage>().Subscribe(On<&FlashSaleController::OnOffersInitialized>(this));
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&FlashSaleController::UpdateParameters>(this));
}

void FlashSaleController::AddButtons() {
    Listen<&FlashSaleController::ShowNotificationWindow>("btnFlashSale");
    Listen<&FlashSaleController::GoToBank>("btnFlashSaleBank");
    Listen<&FlashSaleController::CloseNotificationWindow>("btnFlashSaleClose");
}

// ---- the sale

void FlashSaleController::OnOffersInitialized() {
    _offerInitilized = true;
    UpdateParameters();
}

void FlashSaleController::UpdateParameters() {
    if (!_offerInitilized) return;
    auto& preferences = engine::Preferences::Current();
    if (!preferences.HasKey(NEW_FLASH_SALE_FLAG)) preferences.SetInt(NEW_FLASH_SALE_FLAG, 0);
    if (_profileInfo->flashSale.IsNull()) DropFlashSale();
    else if (!_saleIsInit) InitFlashSale(_profileInfo->flashSale, preferences.GetInt(NEW_FLASH_SALE_FLAG) == 0);
}

void FlashSaleController::InitFlashSale(const engine::Json& sale, bool isNewSale) {
    _endTime = {sale["lifetimeEnd"].DoubleOr(0)};
    _unibillId = sale["id"].StringOr("");
    if (!_bankData->Find(_unibillId)) return;

    _ticks = IHangar::OnTimerTick->Add(On<&FlashSaleController::UpdateTimer>(this));
    _buttonInRightPanel->SetActive(true);
    if (isNewSale || *HangarState::FirstEnter) {
        ShowNotificationWindow();
        engine::Preferences::Current().SetInt(NEW_FLASH_SALE_FLAG, 1);
    }
    _saleIsInit = true;
    UpdateTimer();
}

/// The lot's offer may end, or be used up, before the sale does.
void FlashSaleController::ShowLot() {
    const BankData::Item lot = _bankData->Find(_unibillId);
    const auto offered = BankOffersController::AmountOnOffer(lot->currency, _unibillId);
    for (const auto& sprite : _lotSprites) {
        sprite->SetImage(ui::Image::Named(lot->SpriteName()));
        sprite->SetColor(ui::Color(lot->FullPrice().SpriteName()));
    }
    for (const auto& renderer : _lotPriceRenderers) renderer->SetPrice(offered.value_or(lot->FullPrice()));
    for (const auto& renderer : _lotOldPriceRenderers) {
        renderer->SetActive(offered.has_value());
        renderer->SetOldPrice(lot->FullPrice());
    }
}

void FlashSaleController::UpdateTimer() {
    const double secondsLeft = _endTime - ServerClock::CorrectedCurrentTimeStamp();
    if (secondsLeft <= 0) return DropFlashSale();
    ShowLot();
    for (const auto& timer : _timers) timer->SetText(Clock::GetTimerString(engine::ToInt<std::int64_t>(secondsLeft)));
}

void FlashSaleController::DropFlashSale() {
    if (!std::exchange(_saleIsInit, false)) return;
    _ticks.End();
    CloseNotificationWindow();  // it may have waited below another page, or while the computer slept
    _buttonInRightPanel->SetActive(false);
    engine::Preferences::Current().SetInt(NEW_FLASH_SALE_FLAG, 0);
}

// ---- the notice

void FlashSaleController::ShowNotificationWindow() {
    if (_endTime - ServerClock::CorrectedCurrentTimeStamp() > 0) _wrapper->SetActive(true);
}

void FlashSaleController::OnFrame() {
    const bool isOnTop = _wrapper->IsActiveInScene() && GUIPager::ActivePageName() == GUIPager::MAIN_MENU;
    if (isOnTop && HangarNavigation::TakeBackKey()) CloseNotificationWindow();
}

void FlashSaleController::GoToBank() {
    const BankData::Item lot = _bankData->Find(_unibillId);
    const bool isSilver = lot && lot->currency == PriceCurrency::Silver;
    GUIPager::SetActivePage("Bank");
    Bank::Instance->OpenBankCustom(int(isSilver ? Bank::Tab::Silver : Bank::Tab::Gold));
    CloseNotificationWindow();
}
