/*
 * Runs the window that sells a full tank for gold, counts down to the next can and offers a bonus
 * for inviting a friend. While it is enabled, the hangar's timer tick drives UpdateFuel and a
 * changed invite drives LastFriendInviteChanged. BuyFuel goes through the checkout, while
 * InviteFriends only starts an invitation whose success arrives later as a message. Both successes
 * are published as messages of their own.
 */
#include "game/features/hangar/bank/RefillGasTank.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"
#include "game/ui/alignment/UniAligner.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Core::Prices::Common::Price, Novaru::Core::Prices::Common::PriceCurrency;
using Sound = PlaySoundMessage::ButtonSounds;

COMPONENT(RefillGasTank, _timer, _inviteBonusValue, _lblRefillAllGas, _inviteBonus, _inviteButton, _inviteButtonAligner,
          BuyFuel, InviteFriends, Cancel);

static constexpr std::string_view PAGE = "RefillGasTank";

// ---- the window

/// `Instance` is set here, because the window is opened through it, and wakes only when it is first shown.
void RefillGasTank::OnInjected() {
    Instance = this;
    _messageBrokerGlobal->Receive<AfterSocialPlatformDefinedMessage>().Subscribe(
        On<&RefillGasTank::HideInviteButton>(this));
}

void RefillGasTank::OnWake() {
    // Not tied to WhileEnabled like the subscriptions in OnEnabled, so an invitation that succeeds
    // after the window has closed is still passed on.
    _messageBrokerGlobal->Receive<FriendInviteSuccessMessage>().Subscribe(On<&RefillGasTank::OnFriendInvited>(this));
}

void RefillGasTank::OnEnabled() {
    WhileEnabled(SocialSettings::OnLastInviteChanged->Add(On<&RefillGasTank::LastFriendInviteChanged>(this)));
    WhileEnabled(IHangar::OnTimerTick->Add(On<&RefillGasTank::UpdateFuel>(this)));
    _inviteBonusValue->SetText(fmt::format("+{}", _gameData->rules.fuelForInvite));
    HideInviteButton();
    // Fills the labels at once; otherwise they would show old values until the next tick.
    UpdateFuel();
}

void RefillGasTank::ShowRefillGasTankWindow() {
    if (_profileInfo->IsFullTank()) return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Common});
    GUIPager::SetActivePage(PAGE, {.ShowBlackAlphaLayer = true});
    LastFriendInviteChanged();
}

void RefillGasTank::Cancel() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Back});
    GUIPager::Back();
}

// ---- the countdown

std::string RefillGasTank::GetTimeForTimer(int time) {
    // Minutes are not carried over into hours: 125 seconds give "2:05" and 3700 give "61:40".
    return fmt::format("{}:{:02}", time / Clock::MINUTE_SECONDS, time % Clock::MINUTE_SECONDS);
}

void RefillGasTank::UpdateFuel() {
    // Set before the check for a full tank, so the price on the labels is refreshed in either
    // case.
    HelpTools::SetTextToAllLabelsInCollection(
        _lblRefillAllGas, Localizer::Instance->GetText("lblRefillGasTank", _profileInfo->GoldForFullFuelTank()));
    if (_profileInfo->IsFullTank()) return _timer->SetText(GetTimeForTimer(0));
    const double fuel = _profileInfo->Fuel();
    const auto secondsFor = [this](double cans) {
        return engine::ToInt(std::nearbyint(cans * _gameData->refuellingTime));
    };
    // The fraction of the fuel is the progress of the current can. With 2.25 cans and a refuelling
    // time of 600 seconds, 2 - 2.25 + 1 = 0.75 of a can is left, which is 450 seconds or "7:30". A
    // whole number of cans gives the full 600. The time to a full tank counts all the missing
    // cans: with a maximum of 5 it is 2.75 * 600 = 1650 seconds.
    _timer->SetText(GetTimeForTimer(secondsFor(std::trunc(fuel) - fuel + 1)));
    *RefillSecondsRemainingFull = secondsFor(_profileInfo->MaxFuel() - fuel);
}

// ---- buying

engine::Flow RefillGasTank::BuyFuel() {
    // The tank can fill up by itself while the window is open, so it is checked again here. A full
    // tank or a busy checkout yields only a sound, and no order is placed.
    if (_profileInfo->IsFullTank()) co_return _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::CheckBox});
    if (_checkout->IsBusy()) co_return _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::BuyingConsumables});
    const Checkout::Order order{.path = "/shop/buyFullFuel",
                                .price = Price(_profileInfo->GoldForFullFuelTank(), PriceCurrency::Gold),
                                .sound = Sound::BuyingConsumables};
    if (!co_await _checkout->Place(order)) co_return;
    MenuController::ShowUserInfo();
    // The player may have left the window while the order was under way, and Back would then close
    // some other page.
    if (GUIPager::ActivePageName() == PAGE) GUIPager::Back();
    _messageBrokerGlobal->Publish(BuyFuelMessage{});
}

// ---- inviting friends

void RefillGasTank::InviteFriends() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Common});
    SocialSettings::GetSocialService().InviteFriend();
}

void RefillGasTank::OnFriendInvited() {
    _messageBrokerGlobal->Publish(BuyFuelForInviteMessage{});
    // Closing through Cancel also plays the back sound. The check keeps it from leaving another
    // page if the invitation succeeds late.
    if (GUIPager::ActivePageName() == PAGE) Cancel();
}

void RefillGasTank::LastFriendInviteChanged() {
    _inviteBonus->SetActive(SocialSettings::Instance->IsBonusForInviteAvailable());
    // Aligns after the bonus has been shown or hidden, so the button is placed according to the
    // new state.
    if (_inviteButtonAligner) _inviteButtonAligner->Align();
}
