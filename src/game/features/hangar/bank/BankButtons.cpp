#include "game/features/hangar/bank/BankButtons.h"

#include "game/features/hangar/lobby/HangarNavigation.h"

COMPONENT(BankButtons, _navigation, OnBuyVip);

void BankButtons::AddButtons() {
    Listen<&BankButtons::OnBankClick>("btnBank");
    Listen<&BankButtons::ToVipShopButtonsClickListener>("btnVipShop");
    PlayOnClick({"btnKitsMode", "btnSilverMode", "btnGoldMode"}, Sound::SmallArrow);
    PlayOnClick({"btnVipMode"}, Sound::TabSelectSound);
}

void BankButtons::ToVipShopButtonsClickListener() {
    Play(Sound::Common);
    _navigation->NavigateToVipShop();
}

void BankButtons::OnBuyVip() {
    Play(Sound::Common);
    _navigation->VipShop(HangarNavigation::DesiredItem::None);
}

void BankButtons::OnBankClick() { _navigation->GoToBank(Bank::Tab::Gold); }
