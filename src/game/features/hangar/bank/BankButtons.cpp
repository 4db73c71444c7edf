/*
 * Wires the hangar's bank and VIP shop buttons to the navigation and to their click sounds. Either
 * destination may not be ready yet, and the player then gets one and the same message.
 */
#include "game/features/hangar/bank/BankButtons.h"

#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::MessageBox;

COMPONENT(BankButtons, _navigation, OnBuyVip);

static void SayThatTheStoreIsUnavailable() { Inform("lblStoreUnavailable"); }

void BankButtons::AddButtons() {
    Listen<&BankButtons::OnBankClick>("btnBank");
    Listen<&BankButtons::ToVipShopButtonsClickListener>("btnVipShop");
    PlayOnClick({"btnKitsMode", "btnSilverMode", "btnGoldMode"}, Sound::SmallArrow);
    PlayOnClick({"btnVipMode"}, Sound::TabSelectSound);
}

void BankButtons::ToVipShopButtonsClickListener() {
    Play(Sound::Common);
    if (VipShopPage::IsReady()) _navigation->NavigateToVipShop();
    else SayThatTheStoreIsUnavailable();
}

void BankButtons::OnBuyVip() {
    Play(Sound::Common);
    _navigation->VipShop(HangarNavigation::DesiredItem::None);
}

// Navigates first and checks afterwards: the gold tab is requested even while the bank is not
// ready. The VIP shop handler does the reverse.
void BankButtons::OnBankClick() {
    _navigation->GoToBank(Bank::Tab::Gold);
    if (!Bank::IsReady()) SayThatTheStoreIsUnavailable();
}
