/*
 * Scales a source's volume by the player's setting and fades it frame by frame. The two fades are
 * coroutines that watch each other's flags, so that one gives way when they overlap.
 */
#include "game/features/battle/sound/AudioWrapper.h"

#include "game/state/project/SettingsValues.h"

using namespace engine;

COMPONENT(AudioWrapper);

void AudioWrapper::Wrap(AudioSource& source, float selfVolume) {
    _source = &source;
    _initialSelfVolume = selfVolume;
    SetVolume(selfVolume);
}

void AudioWrapper::SetVolume(float volume) {
    _selfVolume = volume;
    if (_source) _source->volume = SettingsValues::SoundVolume() * volume;
}

Flow AudioWrapper::Play(float fadingSpeed) {
    if (!_source) co_return;
    _isStarting = true;
    SetVolume(0);
    if (!_isResuming) Play();
    // A plain fade in yields to a fade out already running; a resumed one goes on. An initial
    // volume of 1.2 fades in only to about 1.
    while (Volume() < Clamp01(_initialSelfVolume) && (!_isStopping || _isResuming) && _source) {
        SetVolume(Volume() + fadingSpeed * float(Time().delta));
        co_await NextFrame();
    }
    _isStarting = _isResuming = false;
}

Flow AudioWrapper::Stop(float fadingSpeed) {
    if (!_source) co_return;
    _isStopping = true;
    while (!_isStarting && !_isResuming) {
        if (Volume() <= 0) {
            if (IsPlaying()) Stop();
            // Restored after the source stops, so that a later start without a fade is not silent.
            SetVolume(_initialSelfVolume);
            break;
        }
        SetVolume(Volume() - fadingSpeed * float(Time().delta));
        co_await NextFrame();
    }
    _isStopping = false;
}

void AudioWrapper::Resume(float fadingSpeed) {
    _isResuming = true;
    Play(fadingSpeed);
}
