/*
 * Ties the volume sliders and the voice toggle to VolumeSettings, the preferences and the profile.
 * OnInjected has to run first, because Init, Load and Store all use the VolumeSettings that it
 * builds.
 */
#include "game/features/settings/SoundSection.h"

#include "engine/interface/controls/Slider.h"
#include "engine/sound/AudioMixer.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/sound/MusicBox.h"

COMPONENT(SoundSection, _soundVolumeScrollbar, _musicVolumeScrollbar, _voiceDisabled);

void SoundSection::OnInjected() {
    _volumeSettings = engine::MakeOwned<VolumeSettings>(&*_mixer, _soundVolumeScrollbar, _musicVolumeScrollbar);
    _volumeSettings->OnAwake();
}

void SoundSection::Init() {
    _volumeSettings->SetDefault();
    MusicBox::SetVolume(_volumeSettings->MusicVolume());
}

void SoundSection::Load() {
    _volumeSettings->SetDefault();
    _volumeSettings->ChangeSoundVolume();
    _volumeSettings->SetScrollbars();
    _voiceDisabled->SetOn(_profileInfo->isVoiceDisabled);
}

void SoundSection::Store() {
    // Comes before the volumes are read, so that what it changes in them is what gets stored.
    _volumeSettings->SetParams();
    engine::Preferences::Current().SetFloat(VolumeSettings::MUSIC_VOLUME_KEY, _volumeSettings->MusicVolume());
    engine::Preferences::Current().SetFloat(VolumeSettings::SOUND_VOLUME_KEY, _volumeSettings->SoundVolume());
    // The voice choice goes into the profile object; only the two volumes go to the preferences.
    _profileInfo->isVoiceDisabled = _voiceDisabled->IsOn();
}
