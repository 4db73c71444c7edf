#pragma once
#include "engine/sound/AudioClip.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/lobby/ActionBoxes.h"

class FuelBarManager;
class ProfileInfo;
class UserInfoPanel;
namespace ui {
class ToggleGroup;
}

/// What shops, offers and the profile ask of the hangar's main menu. Its static operations need the hangar.
class MenuController : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<MenuController> Instance;
    /// The last box for buying or renting that was shown.
    static engine::SceneObject* CurrentActionBox() { return Instance->_currentActionBox.Get(); }

    /// Shows the box of this type under the showcase, and hides the others.
    static void SetActionBoxType(ActionBoxType type);
    /// All of the player's panel but the money.
    static void ShowUserInfo();
    void SetActiveDoubleExpText(int currentVehicleId);
    void GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired);
    /// Gives the player the fuel that so many seconds bring.
    void RefuelByTime(double timeInterval);

    static void NextSound() { Play(Instance->_nextSound); }
    static void BackSound() { Play(Instance->_backSound); }
    static void BuyingSound() { Play(Instance->_buyingSound); }
    static void SmallArrowSound() { Play(Instance->_smallArrowSound); }
    static void BuyingConsumablesSound() { Play(Instance->_buyingConsumablesSound); }
    static void CheckBoxSound() { Play(Instance->_checkBoxSound); }
    static void ToBattleSound() { Play(Instance->_toBattleSound); }
    static void ModuleInstallSound() { Play(Instance->_moduleInstallSound); }
    static void CrewInstallSound() { Play(Instance->_crewInstallSound); }
    static void TankSelectionSound() { Play(Instance->_tankSelectSound); }
    static void DecalSelectSound() { Play(Instance->_decalSelectSound); }

    /// Panels, shops and the showcase's touches end above it.
    engine::Ref<engine::SceneObject> bottomGuiPanel;

protected:
    void OnWake() override;

private:
    using PlaySoundMessage = Novaru::Global::Messages::PlaySoundMessage;

    static void Play(const engine::AudioClipPointer& clip);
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
    engine::AudioClipPointer _backSound, _nextSound, _tankSelectSound, _decalSelectSound, _buyingSound,
        _buyingConsumablesSound, _moduleInstallSound, _crewInstallSound, _toBattleSound, _checkBoxSound,
        _smallArrowSound;

    engine::Ref<engine::SceneObject> _currentActionBox;
};
