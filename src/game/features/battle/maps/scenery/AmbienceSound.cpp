#include "engine/sound/AudioSource.h"
#include "game/state/project/SettingsValues.h"

/// Makes a sound that starts with its object, such as a map's loop, follow the player's sound volume within a second.
class AmbienceSound : public engine::Component {
protected:
    void OnWake() override {
        _selfVolume = _source->volume;
        FollowVolume();
    }

private:
    engine::Routine FollowVolume() {
        while (true) {
            _source->volume = _selfVolume * SettingsValues::SoundVolume();
            co_await engine::Seconds(1);
        }
    }

    engine::Ref<engine::AudioSource> _source;
    float _selfVolume = 1;
};

COMPONENT(AmbienceSound, _source);
