#pragma once
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/bank/Bank.h"

class CurrentSoldierWeapon;
class Dispatcher;
class HangarQuit;
class ParameterMaxima;
class ProfileInfo;
class UserInfoPanel;

/// The ways between the hangar's pages that more than one button takes: back, to the bank, to the VIP shop.
class HangarNavigation : public engine::Component {
public:
    /// What the player wanted when they found that only a VIP can have it.
    enum class DesiredItem { None, Unit, Pattern, Decal, Other };

    /// The button on the screen, and the device's key.
    void OnBackClick();

    /// The voice says that the money is short.
    void GoToBank(Bank::Tab tab, bool addToHistory = true, bool voiceRequired = false);
    void GoToBank(Novaru::Core::Prices::Common::PriceCurrency currency, bool addToHistory = true,
                  bool voiceRequired = false);

    /// The callbacks hear how the question was answered.
    void NavigateToVipShop(bool showQuestion = false, engine::Callback<> onNo = {}, engine::Callback<> onYes = {});
    /// For an item, it first says that this is for VIPs, and asks.
    void VipShop(DesiredItem item);

    void PageChangedMessageHandler(const Novaru::Global::Messages::PageChangedMessage& message);

    /// Raised with the name of the open page just before Back leaves it.
    engine::Event<const std::string&> OnGoingBack;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    /// Late, so that a page that takes the key itself has had it.
    void OnLateFrame() override;

private:
    void GoBack(const std::string& page);
    engine::Flow HoldMainMenuButtons();
    void AskForVipShop(std::string question, engine::Callback<> onNo, engine::Callback<> onYes);
    void PassEnterToVipShop();
    void RestoreWeaponIfLost();
    void ShowCurrentUnitAnew();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<Dispatcher> _dispatcher;
    engine::InjectIfBound<CurrentSoldierWeapon> _soldierWeapon;
    engine::InjectIfBound<ParameterMaxima> _parameterMaxima;
    engine::Ref<HangarQuit> _quitting;
    engine::Ref<UserInfoPanel> _userInfo;
    engine::OptionalRef<ui::ToggleGroup> _bankCurrencyToggle;
    bool _holdMainMenuButtons = false;
};
