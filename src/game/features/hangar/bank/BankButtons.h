#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class HangarNavigation;

/// The buttons that open the bank and the VIP shop, and their tabs.
class BankButtons : public ButtonOwner {
private:
    void AddButtons() override;
    void OnBankClick();
    void ToVipShopButtonsClickListener();
    void OnBuyVip();

    engine::Ref<HangarNavigation> _navigation;
};
