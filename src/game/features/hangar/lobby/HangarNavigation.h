#pragma once
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/bank/Bank.h"

class CurrentSoldierWeapon;
class HangarQuit;
class ProfileInfo;
class UserInfoPanel;

/// Page navigation that several of the hangar's buttons share: back, to the bank, to the VIP shop.
class HangarNavigation : public engine::Component {
public:
    /// The kind of VIP-only item that the player tried to get.
    enum class DesiredItem { None, Unit, Pattern, Decal, Other };

    /// Handles the on-screen Back button and the device's Back key.
    void OnBackClick();
    /// Returns whether Back was pressed in this frame, and consumes the press, so that neither the page nor another
    /// window handles it. Windows that lie over the page call this in OnFrame, and close if it is true.
    static bool TakeBackKey();

    /// Opens the bank on a tab. With `voiceRequired`, the announcer says that the player lacks money.
    void GoToBank(Bank::Tab tab, bool addToHistory = true, bool voiceRequired = false);
    void GoToBank(Novaru::Core::Prices::Common::PriceCurrency currency, bool addToHistory = true,
                  bool voiceRequired = false);

    /// Opens the VIP shop. With `showQuestion` it asks first, and calls `onYes` or `onNo` with the player's answer.
    void NavigateToVipShop(bool showQuestion = false, engine::Callback<> onNo = {}, engine::Callback<> onYes = {});
    /// Opens the VIP shop. For a desired item it first explains that the item is for VIPs, and asks for confirmation.
    void VipShop(DesiredItem item);

    void PageChangedMessageHandler(const Novaru::Global::Messages::PageChangedMessage& message);

    /// Raised with the name of the open page just before Back leaves it.
    engine::Event<const std::string&> OnGoingBack;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    /// Polls the Back key late in the frame, so that a page that handles the key itself gets it first.
    void OnLateFrame() override;

private:
    void GoBack(const std::string& page);
    engine::Flow HoldMainMenuButtons();
    engine::Flow AskForVipShop(std::string question, engine::Callback<> onNo, engine::Callback<> onYes);
    void PassEnterToVipShop();
    void RestoreWeaponIfLost();
    void ShowCurrentUnitAnew();

    static inline engine::PerRun<std::int64_t> _takenBackKeyFrame;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<CurrentSoldierWeapon> _soldierWeapon;
    engine::Ref<HangarQuit> _quitting;
    engine::Ref<UserInfoPanel> _userInfo;
    engine::OptionalRef<ui::ToggleGroup> _bankCurrencyToggle;
    bool _holdMainMenuButtons = false;
    double _coveredUntil = 0;  // by the loading overlay
};
