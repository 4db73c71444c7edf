#pragma once
#include "engine/Engine.h"

namespace engine {

class Audio;

/// The player's ears. Of several, the one that was enabled last hears; without any, they are at the world's origin.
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
