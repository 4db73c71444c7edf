#pragma once
#include "engine/sound/AudioSource.h"

/// Plays the sounds of the battle's interface at the listener. Outside a battle its operations do nothing.
class BattleSoundManager : public engine::Component {
public:
    static inline engine::Ref<BattleSoundManager> Instance;

    static void PlayClick();
    static void PlayCheckBox();
    /// Plays any clip once, at the player's sound volume.
    static void PlaySimpleSound(const engine::AudioClipPointer& clip);
    /// The handler of arrow buttons.
    void PlayArrowClick() const { PlaySimpleSound(_smallArrowSound); }

protected:
    void OnWake() override;

private:
    engine::SceneObject& FindListener() const;

    /// The source whose playback properties are copied.
    engine::Ref<engine::AudioSource> _propertySource;
    engine::AudioClipPointer _buttonClickSound, _checkBoxSound, _smallArrowSound;
    engine::Ref<engine::AudioSource> _source;
};
