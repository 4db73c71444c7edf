#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/lobby/ActionBoxes.h"
#include "game/features/hangar/menu/legacy/MenuSounds.h"

class FuelBarManager;
class ProfileInfo;
class UserInfoPanel;
namespace ui {
class ToggleGroup;
}

/// The main menu's facade for shops, offers and the profile. Its static operations work only in the hangar.
class MenuController : public MenuSounds {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<MenuController> Instance;
    /// The last box for buying or renting that was shown.
    static engine::SceneObject* CurrentActionBox() { return Instance->_currentActionBox.Get(); }

    /// Shows the box of this type under the showcase, and hides the others.
    static void SetActionBoxType(ActionBoxType type);
    /// Refreshes everything on the player's panel except the money.
    static void ShowUserInfo();
    void SetActiveDoubleExpText(int currentVehicleId);
    void GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired);
    /// Adds the fuel that regenerates in `timeInterval` seconds.
    void RefuelByTime(double timeInterval);

    /// The bottom panel. Other panels, the shops and the showcase's touch area end above it.
    engine::Ref<engine::SceneObject> bottomGuiPanel;

protected:
    void OnWake() override;

private:
    using PlaySoundMessage = Novaru::Global::Messages::PlaySoundMessage;

    void OnPlaySound(const PlaySoundMessage& message);
    void OnArrowClick();
    void ShowCommonStat();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;

    engine::Ref<UserInfoPanel> _userInfo;
    engine::Ref<FuelBarManager> _fuelBarManager;
    engine::Ref<ActionBoxes> _actionBoxes;
    engine::Ref<engine::SceneObject> _baseKitBox;
    engine::OptionalRef<ui::ToggleGroup> _bankCurrencyToggle;

    engine::Ref<engine::SceneObject> _currentActionBox;
};
