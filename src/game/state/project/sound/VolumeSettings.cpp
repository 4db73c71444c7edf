/*
 * Keeps two volumes in step with their sliders and passes them to the mixer. A slider shows twice
 * the volume, so values are halved on the way in and doubled on the way out. Scrolling stores the
 * new volume first and then sends it on, for music to the music box as well.
 */
#include "game/state/project/sound/VolumeSettings.h"

#include "engine/interface/controls/Slider.h"
#include "engine/sound/AudioMixer.h"
#include "game/common/storage/StoredSlider.h"
#include "game/state/project/sound/MusicBox.h"

using namespace engine;

namespace {
constexpr float MIN_VOLUME = -20;  // decibels
// A stored volume of 0.2 shows as 0.4 on the slider, and a slider at 1 gives LOUDEST, 0.5.
constexpr float SOUND_VOLUME_SCROLLER_MULTIPLIER = 2, LOUDEST = 1 / SOUND_VOLUME_SCROLLER_MULTIPLIER;

float VolumeAt(const ui::Slider& slider) { return slider.Value() / SOUND_VOLUME_SCROLLER_MULTIPLIER; }
}  // namespace

VolumeSettings::VolumeSettings(Ref<AudioMixer> masterMixer, Ref<ui::Slider> soundVolumeScrollbar,
                               Ref<ui::Slider> musicVolumeScrollbar)
    : _masterMixer(masterMixer),
      _soundVolumeScrollbar(soundVolumeScrollbar),
      _musicVolumeScrollbar(musicVolumeScrollbar) {}

// The stored volumes must be loaded before the sliders are set from them. The handlers are added
// last, so that setting the sliders here does not count as scrolling.
void VolumeSettings::OnAwake() {
    SetDefault();
    ChangeSoundVolume();
    SetScrollbars();
    _scrolls.Add(_musicVolumeScrollbar->onChange.Add(On<&VolumeSettings::OnMusicScrolled>(this)));
    _scrolls.Add(_soundVolumeScrollbar->onChange.Add(On<&VolumeSettings::OnSoundScrolled>(this)));
}

void VolumeSettings::SetSoundVolume(float volume) {
    _soundVolume = volume;
    ChangeSoundVolume();
}

void VolumeSettings::SetMusicVolume(float volume) {
    _musicVolume = volume;
    ChangeMusicVolume();
}

void VolumeSettings::SetDefault() {
    _musicVolume = StoredSlider(MUSIC_VOLUME_KEY, DEFAULT_MUSIC_VOLUME, LOUDEST);
    _soundVolume = StoredSlider(SOUND_VOLUME_KEY, DEFAULT_SOUND_VOLUME, LOUDEST);
}

void VolumeSettings::SetScrollbars() {
    _musicVolumeScrollbar->SetValue(_musicVolume * SOUND_VOLUME_SCROLLER_MULTIPLIER);
    _soundVolumeScrollbar->SetValue(_soundVolume * SOUND_VOLUME_SCROLLER_MULTIPLIER);
}

void VolumeSettings::SetParams() {
    _musicVolume = VolumeAt(*_musicVolumeScrollbar);
    _soundVolume = VolumeAt(*_soundVolumeScrollbar);
}

void VolumeSettings::OnSoundScrolled(Ref<ui::Slider> slider) { SetSoundVolume(VolumeAt(*slider)); }

void VolumeSettings::OnMusicScrolled(Ref<ui::Slider> slider) {
    SetMusicVolume(VolumeAt(*slider));
    MusicBox::SetVolume(_musicVolume);
}

// Zero has its own case, as the root would give 0 instead of the minimum. A volume of 0.25 gives
// 1.5 * 0.5 = 0.75. Without a mixer the volume is still kept, but goes nowhere.
void VolumeSettings::SetParamVolume(std::string_view parameter, float volume) {
    if (_masterMixer) _masterMixer->SetFloat(parameter, volume == 0 ? MIN_VOLUME : 1.5f * std::sqrt(volume));
}
