/*
 * Keeps the hangar in step with the player's VIP status and the seconds left of it. Waking
 * subscribes to messages and announces the current status. Status and profile messages recompute
 * the time from the expiration date and go on to UpdateVipStatus, which starts the countdown if
 * none is running and redraws icons, labels, buy button and tank. The countdown reschedules itself
 * every second and at the end withdraws the status in the profile, from which most of the display
 * code reads it.
 */
#include "game/features/hangar/bank/vip/VipManager.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/FuelTank.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/SceneLoader.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(VipManager, _btnBuyVip, _vipIconSquad, _lblBuyVip, _vipIcons, _commonIcons, _vipDimmedIcons, _timeLabels,
          OnVipPurchased);

void VipManager::OnWake() {
    if (!Instance) Instance = this;
    ReadPrices();
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<VipStatusUpdatedMessage>().Subscribe(On<&VipManager::ApplyStatus>(this));
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&VipManager::ApplyStatus>(this));
    broker.Receive<OnLanguageChangeMessage>().Subscribe(On<&VipManager::ShowTexts>(this));
    broker.Receive<PageChangedMessage>().Subscribe(On<&VipManager::OnPageChanged>(this));
    // Published after the subscriptions above, so that this component's own ApplyStatus is among
    // the receivers of the first status.
    broker.Publish(VipStatusUpdatedMessage{_profileInfo->IsPlayerVIP()});
    ShowTexts();
}

void VipManager::ReadPrices() {
    for (const auto& [id, product] : _gameData->productCatalog)
        if (product.Type == VipPrice::Product::ProductType::Vip) VipPrices.emplace_back(product);
    std::ranges::stable_sort(VipPrices, {}, &VipPrice::VipDurationDays);
}

// ---- the status

std::int64_t VipManager::SecondsByServerClock() const {
    return engine::ToInt<std::int64_t>(double(_profileInfo->VipExpirationDate()) -
                                       GameData::CorrectedCurrentTimeStamp().seconds);
}

/// The time is computed first: with the old time, a new status would be withdrawn at once.
void VipManager::ApplyStatus() {
    SetExpirationTime(SecondsByServerClock());
    // Taken before UpdateVipStatus, whose first tick already takes a second off: with 1 second
    // left, the field would read 0 afterwards.
    const bool hasTimeLeft = _expirationTime > 0;
    UpdateVipStatus(_profileInfo->IsPlayerVIP());
    if (hasTimeLeft && *HangarState::FirstEnter) _profileInfo->SetLastSessionVipStatus(_profileInfo->IsPlayerVIP());
}

void VipManager::UpdateVipStatus(bool isVip) {
    // Starts the ticks only if none are scheduled, since a second chain would count the time down
    // twice as fast. With no time left, the tick calls this method again with false; returning
    // then keeps the outer call from drawing the VIP look over that.
    if (isVip && !_isTimerTicking) {
        EvaluateExpirationTime();
        if (!_isTimerTicking) return;  // the time is over, and the tick has applied that
    }
    MiscTools::CheckBtnVipState(_vipIcons, _commonIcons, isVip);
    for (const auto& icon : _vipDimmedIcons)
        if (icon) icon->SetAlpha(isVip ? 1 : TRANSPARENCY_RATE);
    ShowTime();
    ShowBuyButton();
    CheckVehicleSelectors();
    FuelTank::Fit(*_profileInfo);
}

/// The game's seconds fall behind the clock, above all while the device sleeps.
void VipManager::EvaluateExpirationTime() {
    _isTimerTicking = _expirationTime >= 1;
    // At 1 the tick still goes on and sets 0, and the next one ends the status. The profile must
    // change before the redraw, because the labels and the buy button read it and not the
    // argument.
    if (!_isTimerTicking) {
        _profileInfo->SetIsPlayerVIP(false);
        return UpdateVipStatus(false);
    }
    // The smaller value wins: at 100 seconds, after a sleep of 30, the clock gives about 70 and
    // beats 99. If the clock gives more, the count still drops by one; added time comes in through
    // ApplyStatus.
    SetExpirationTime(std::min(_expirationTime - 1, SecondsByServerClock()));
    ShowTime();
    engine::CallLater(On<&VipManager::EvaluateExpirationTime>(this), 1);
}

void VipManager::OnPageChanged(const PageChangedMessage& message) {
    if (_profileInfo->IsPlayerVIP() && _expirationTime == 0) _profileInfo->SetIsPlayerVIP(false);
    if (message.ActivePageName.contains("VipShop")) SetExpirationTime(_expirationTime - 1);
    ShowBuyButton();
    ShowTime();
}

// ---- what it shows

void VipManager::ShowBuyButton() {
    _btnBuyVip->SetActive(!_profileInfo->IsPlayerVIP() && GUIPager::ActivePageName() == GUIPager::MAIN_MENU);
}

void VipManager::ShowTexts() {
    if (!Localizer::Instance->Loaded()) return;
    _lblBuyVip->SetText(Localizer::Instance->GetText("lblBuyVip"));
    ShowTime();
}

void VipManager::ShowTime() {
    const Localizer& localizer = *Localizer::Instance;
    if (!localizer.Loaded()) return;
    _expirationString = Clock::GetTimerString(_expirationTime);
    const std::string text = _profileInfo->IsPlayerVIP() ? localizer.GetText("lblVipTimer", _expirationString)
                                                         : localizer.GetText("lblNoVip");
    for (const auto& label : _timeLabels)
        if (label) label->SetText(text);
}

void VipManager::CheckVehicleSelectors() {
    const auto isForVip = [](const auto& entry) {
        // An entry may have no selector, or a selector without a shop item; neither counts as a
        // VIP unit.
        const auto* item =
            entry.second ? entry.second->template GetItem<Novaru::Core::Shops::IShopItemData>() : nullptr;
        return item && item->IsForVip();
    };
    if (_vipIconSquad)
        _vipIconSquad->SetActive(_profileInfo->IsPlayerVIP() &&
                                 std::ranges::any_of(VehicleShop::Selectors(), isForVip));
}

// ---- a purchase

void VipManager::OnVipPurchased() {
    // Read before the purchase message goes out, because a receiver may set the new status, and a
    // first purchase would then pass for a renewal.
    _isFirstVipPurchase = !_profileInfo->IsPlayerVIP();
    OnVipPurchaseSucceeded();
}

void VipManager::OnVipPurchaseSucceeded() {
    _messageBrokerGlobal->Publish(VipAccountPurchasedMessage{});
    Novaru::Core::Analysis::Log::Warning(this, "Congratulations! You are VIP now.");
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    if (!_isFirstVipPurchase) return;
    _profileInfo->SetMaxFuel(GameData::MAX_GAME_FUEL_AMOUNT);
    _profileInfo->SetFuel(GameData::MAX_GAME_FUEL_AMOUNT);
    SceneLoader::ReloadHangar();
}
