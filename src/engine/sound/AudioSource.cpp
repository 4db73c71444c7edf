/*
 * Starts, advances and ends the voices of one source. Play and PlayOneShot both go through Begin,
 * which enters the source with Audio; Audio then calls Advance until no voice is left. One-shots
 * may overlap, but there is at most one other voice.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/Audio.h"

RECORD(engine::AudioSource::Curves, spread, reverbZoneMix, spatialBlend, customRolloff);
COMPONENT(engine::AudioSource, _clip, volume, pitch, loop, playOnWake, output, spatialBlend, spread, rolloffMode,
          minDistance, maxDistance, curves, bypassEffects, bypassListenerEffects, bypassReverbZones, Play, Stop);

namespace engine {

void AudioSource::OnEnabled() {
    if (playOnWake) Play();
}

void AudioSource::SetClip(AudioClipPointer clip) {
    std::erase_if(_voices, [](const Voice& voice) { return !voice.isOneShot; });
    _clip = std::move(clip);
}

void AudioSource::Play() {
    // Setting the same clip again drops the voice that Play began before, so it restarts instead
    // of doubling. One-shots go on.
    SetClip(_clip);
    Begin(_clip, 1, false);
}

void AudioSource::PlayOneShot(AudioClipPointer clip, float volumeScale) { Begin(std::move(clip), volumeScale, true); }

void AudioSource::Begin(AudioClipPointer clip, float volumeScale, bool isOneShot) {
    // Not IsWorking(): a neighbour that wakes before this source may play on it.
    if (!clip || !IsEnabled() || !Owner().IsActiveInScene()) return;
    _voices.push_back({_audio->AddVoiceOf(*this), std::move(clip), volumeScale, isOneShot});
}

void AudioSource::Advance(double seconds) {
    for (Voice& voice : _voices) {
        // A negative pitch holds the voice still instead of running it backwards.
        voice.time += seconds * std::max(pitch, 0.f);
        // The remainder is kept: 2.3 seconds into a clip of 2 becomes 0.3. Being below the length,
        // a looping voice survives the removal below.
        if (loop && !voice.isOneShot) voice.time = std::fmod(voice.time, voice.clip->Length());
    }
    std::erase_if(_voices, [](const Voice& voice) { return voice.time >= voice.clip->Length(); });
}

}  // namespace engine
