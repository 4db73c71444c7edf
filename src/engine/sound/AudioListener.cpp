/*
 * Enters listeners with the audio service while they are enabled, and holds the low-pass filter's
 * registration.
 */
#include "engine/sound/AudioListener.h"

#include "engine/sound/Audio.h"

COMPONENT(engine::AudioListener);
COMPONENT(engine::AudioLowPassFilter, cutoffFrequency);

namespace engine {

void AudioListener::OnEnabled() { _audio->AddListener(*this); }

void AudioListener::OnDisabled() {
    // The service may be gone by now, and using it then would throw.
    if (_audio) _audio->RemoveListener(*this);
}

}  // namespace engine
