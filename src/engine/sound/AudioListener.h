#pragma once
#include "engine/Engine.h"

namespace engine {

class Audio;

/// The place in the world from which the player hears. Of several listeners, the last enabled one counts; without any,
/// it is the world's origin.
class AudioListener : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<Audio> _audio;
};

/// Muffles the source on its object, or all that the listener on its object hears.
class AudioLowPassFilter : public Component {
public:
    float cutoffFrequency = 5000;  // hertz
};

}  // namespace engine
