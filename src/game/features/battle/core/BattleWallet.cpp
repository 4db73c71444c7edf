/*
 * Holds the player's gold and silver while a battle runs, and raises onChanged through its two
 * setters. Gold is read from the profile when the main tank appears, and then moves with each
 * pickup and each SpendGold. Silver picked up is summed separately and added to the profile's last
 * known silver.
 */
#include "game/features/battle/core/BattleWallet.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;
using namespace Novaru::Core::Prices::Common;
using Novaru::Global::Messages::ProfileMoneyChangeMessage;

COMPONENT(BattleWallet);

void BattleWallet::OnInjected() {
    Instance = this;
    // Lets code that knows only the interface reach the wallet.
    IBattleWallet::Current = this;
}

void BattleWallet::OnWake() {
    _silver = _previousProfileSilver = _profileInfo->Silver();
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleWallet::OnMainTankAppeared>(this));
    // Runs before the handlers that check what the player can pay now.
    Dispatcher::Subscribe(EventId::GoldAcquired, On<&BattleWallet::OnGoldAcquired>(this),
                          Dispatcher::NORMAL_PRIORITY - 1);
    Dispatcher::Subscribe(EventId::SilverAcquired, On<&BattleWallet::OnSilverAcquired>(this));
    _messageBrokerGlobal->Receive<ProfileMoneyChangeMessage>().Subscribe(On<&BattleWallet::OnProfileMoneyChange>(this));
}

void BattleWallet::OnMainTankAppeared() {
    SetSilver(_profileInfo->Silver());
    SetCurrentClientGold(_profileInfo->Gold());
}

void BattleWallet::SetCurrentClientGold(int gold) {
    _currentClientGold = gold;
    onChanged.Raise();
}

void BattleWallet::SetSilver(double silver) {
    _silver = engine::ToInt(silver);
    onChanged.Raise();
}

bool BattleWallet::SpendGold(int gold) {
    // The profile decides whether he can pay, and the wallet follows only after the write-off has
    // succeeded.
    if (!_profileInfo->WriteoffBalance(Price(gold, PriceCurrency::Gold))) return false;
    SetCurrentClientGold(_currentClientGold - gold);
    return true;
}

void BattleWallet::OnGoldAcquired(int amount) {
    // Added as a double, because the sum of two ints could overflow.
    SetCurrentClientGold(engine::ToInt(double(_currentClientGold) + amount));
}

void BattleWallet::OnSilverAcquired(int amount) {
    _silverEarnedInBattle = engine::ToInt(double(_silverEarnedInBattle) + amount);
    // Built from the two parts and not from the current silver: with 500 in the profile and 30
    // earned, another 20 gives 550.
    SetSilver(double(_previousProfileSilver) + _silverEarnedInBattle);
}

/// A changed balance comes from the server's settlement, which includes what was picked up.
void BattleWallet::OnProfileMoneyChange(const ProfileMoneyChangeMessage& money) {
    const bool isUnchanged = std::exchange(_previousProfileSilver, money.SilverAmount) == money.SilverAmount;
    SetSilver(double(money.SilverAmount) + (isUnchanged ? _silverEarnedInBattle : 0));
}
