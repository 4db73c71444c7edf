#pragma once
#include "engine/sound/AudioSource.h"

namespace engine {

class AudioListener;
class AudioMixer;

/// A playing clip as it reaches the listener.
struct Heard {
    AudioSource::Voice voice;
    bool loops;
    float gain, pitch;
    glm::vec3 direction;          // in the listener's space; the shorter, the less one can tell where it comes from
    std::optional<float> cutoff;  // the frequency above which it is muffled
};

/// Advances the clips of all sources, and computes how each reaches the listener. It needs no device.
class Audio : public Service {
public:
    std::vector<Heard> WhatIsHeard() const;

    // ---- for sources and listeners
    /// Gives the voice its number.
    std::uint64_t AddVoiceOf(AudioSource& source);
    void AddListener(AudioListener& listener);
    void RemoveListener(AudioListener& listener);

protected:
    void Initialize() override;

private:
    void Advance();
    void Hear(const AudioSource& source, std::vector<Heard>& heard) const;

    Inject<AudioMixer> _mixer;
    std::vector<Ref<AudioSource>> _playing;
    std::vector<Ref<AudioListener>> _listeners;
    std::uint64_t _lastVoice = 0;
    double _advancedUntil = 0;
};

}  // namespace engine
