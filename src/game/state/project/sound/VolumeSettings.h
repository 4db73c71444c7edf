#pragma once
#include "engine/Engine.h"

namespace engine {
class AudioMixer;
}
namespace ui {
class Slider;
}

/// Binds a window's two volume sliders to the mixer and the music. It reads the stored volumes; its owner stores them.
class VolumeSettings : public engine::Object {
public:
    static constexpr auto SOUND_VOLUME_KEY = "SoundVolume", MUSIC_VOLUME_KEY = "MusicVolume";
    static constexpr float DEFAULT_SOUND_VOLUME = .5f, DEFAULT_MUSIC_VOLUME = .2f;

    /// Binds the sliders; the mixer is optional.
    VolumeSettings(engine::Ref<engine::AudioMixer> masterMixer, engine::Ref<ui::Slider> soundVolumeScrollbar,
                   engine::Ref<ui::Slider> musicVolumeScrollbar);

    /// Shows the stored volumes and follows the sliders from then on.
    void OnAwake();
    void UnSubscribe() { _scrolls.Clear(); }

    /// The sound volume, from 0 to 0.5. Setting a volume updates the mixer.
    float SoundVolume() const { return _soundVolume; }
    float MusicVolume() const { return _musicVolume; }
    void SetSoundVolume(float volume);
    void SetMusicVolume(float volume);

    /// Takes the stored volumes, and leaves mixer and sliders as they are.
    void SetDefault();
    void SetScrollbars();
    /// Both take the volumes from the sliders.
    void SetParams();
    void SaveParams() { SetParams(); }
    void ChangeSoundVolume() { SetParamVolume("sfxVolume", _soundVolume); }
    void ChangeMusicVolume() { SetParamVolume("musicVolume", _musicVolume); }

private:
    void OnSoundScrolled(engine::Ref<ui::Slider> slider);
    void OnMusicScrolled(engine::Ref<ui::Slider> slider);
    void SetParamVolume(std::string_view parameter, float volume);

    engine::Ref<engine::AudioMixer> _masterMixer;
    engine::Ref<ui::Slider> _soundVolumeScrollbar, _musicVolumeScrollbar;
    float _soundVolume = 0, _musicVolume = 0;
    engine::Subscriptions _scrolls;
};
