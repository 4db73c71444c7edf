/*
 * The sound section is both a part of the settings with Init, Load and Store, and a source of the
 * current volumes through IVolumeControls. It keeps no volume itself, as both getters ask the
 * owned VolumeSettings.
 */
#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "game/state/project/sound/VolumeSettings.h"

/// The volume sliders for effects and music; a change is heard while the slider moves.
class SoundSection : public SettingsSection, public IVolumeControls {
public:
    float SoundVolume() const override { return _volumeSettings->SoundVolume(); }
    float MusicVolume() const override { return _volumeSettings->MusicVolume(); }

    void Init() override;
    void Load() override;
    void Store() override;

protected:
    void OnInjected() override;

private:
    engine::Inject<engine::AudioMixer> _mixer;
    engine::Ref<ui::Slider> _soundVolumeScrollbar, _musicVolumeScrollbar;
    engine::Ref<ui::Toggle> _voiceDisabled;
    // Empty until OnInjected. Declared last, so it is destroyed before the references it was built
    // from.
    engine::Owned<VolumeSettings> _volumeSettings;
};
