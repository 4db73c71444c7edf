#include "game/features/battle/hud/BattleSettings.h"

#include "game/features/battle/hud/StatTable.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/sound/VolumeSettings.h"

COMPONENT(BattleSettings, _wrapper, OpenBattleSettings, OnClickReceiver);

void BattleSettings::OnInjected() {
    Instance = this;
    IVolumeControls::InBattle = this;
}

void BattleSettings::OnWake() {
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, engine::On<&BattleSettings::OnOtherWindow>(this));
}

float BattleSettings::SoundVolume() const {
    return _preferences->GetFloat(VolumeSettings::SOUND_VOLUME_KEY, VolumeSettings::DEFAULT_SOUND_VOLUME);
}

float BattleSettings::MusicVolume() const {
    return _preferences->GetFloat(VolumeSettings::MUSIC_VOLUME_KEY, VolumeSettings::DEFAULT_MUSIC_VOLUME);
}

void BattleSettings::SetActive(bool isShown) {
    if (!Instance) return;
    if (isShown) Instance->_wantToQuit = false;
    Instance->_wrapper->SetActive(isShown);
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibility, EventInfo_B(isShown));
    Dispatcher::Send(EventId::OnBattleSettingsChangeVisibilityAndQuit, EventInfo_B(Instance->_wantToQuit));
}

void BattleSettings::OnClickReceiver() {
    _wantToQuit = true;
    StatTable::OnExitToHangarClick();
}

void BattleSettings::OnOtherWindow(const EventInfo_B& isShown) {
    if (isShown.bool1 && OnScreen()) SetActive(false);
}
