#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/lobby/HangarNavigation.h"

class GameData;
class HangarBattleEntry;
enum class VoiceEventKey;

/// What the hangar's own buttons do. Most are known by their object's name; a scene text may name the public handlers.
class HangarButtons : public engine::Component {
public:
    /// Until then the named buttons do nothing.
    void AddButtons();

    void OnArrowClick() { Play(Sound::SmallArrow); }
    void OnCommonBtnClick() { Play(Sound::SmallArrow); }
    void OnCheckBox() { Play(Sound::CheckBox); }
    void OnRentClick() { Play(Sound::Buying); }
    void PlayBackSound() { Play(Sound::Back); }
    void PlayNextSound() { Play(Sound::Common); }
    void OnBuyVip();
    void ShowCommonStat();

private:
    using Sound = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

    void OnVehicleShopEnter();
    void OnArmoryEnter();
    void OnPatternShopClick();
    void OnWeaponShopClick();
    void OnSettingsClick();
    void OnBattleInterface();
    void OnBankClick() { _navigation->GoToBank(Bank::Tab::Gold); }
    void OnToBattleClick();
    void OnQuestsOk();
    void OnRecieveFreeTank();
    void ToVipShopButtonsClickListener();
    void OnTabSelect() { Play(Sound::TabSelectSound); }
    void OnSquadClick();

    void EnterShop(Sound sound, std::string_view page, VoiceEventKey voice);
    void Play(Sound sound);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<HangarBattleEntry> _battleEntry;
    engine::Ref<HangarNavigation> _navigation;
};
