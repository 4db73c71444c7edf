#pragma once
#include "engine/sound/AudioSource.h"

/// One sound of a unit: an audio source with a volume of its own, which can fade in and out.
class AudioWrapper : public engine::Component {
public:
    void Wrap(engine::AudioSource& source, float selfVolume);

    /// The source plays at this share of the player's sound volume.
    float Volume() const { return _selfVolume; }
    void SetVolume(float volume);
    /// Follows a change of the player's sound volume.
    void UpdateVolume() { SetVolume(_selfVolume); }
    float Pitch() const { return _source->pitch; }
    void SetPitch(float pitch) { _source->pitch = pitch; }

    bool IsPlaying() const { return _source && _source->IsPlaying(); }
    bool IsStarting() const { return _isStarting; }
    bool IsStopping() const { return _isStopping; }

    void Play() { _source->Play(); }
    void Stop() { _source->Stop(); }
    /// These fade by so much volume in a second. A fade in wins over a fade out that begins later.
    engine::Flow Play(float fadingSpeed);
    engine::Flow Stop(float fadingSpeed);
    /// Fades in without restarting the clip, also during a fade out.
    void Resume(float fadingSpeed);

private:
    engine::Ref<engine::AudioSource> _source;
    float _initialSelfVolume = 1, _selfVolume = 1;
    bool _isStarting = false, _isStopping = false, _isResuming = false;
};
