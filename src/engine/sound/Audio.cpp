/*
 * Keeps a list of the sources with something playing, moves their voices on in real time, and
 * works out on request how each voice reaches the ears. A source enters the list when one of its
 * voices is numbered, and leaves it in a later Advance, once it is gone or has no voice left.
 * WhatIsHeard changes no state: gain, direction and cutoff are derived anew from the current
 * positions and settings.
 */
#include "engine/sound/Audio.h"

#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioMixer.h"

namespace engine {

namespace {
float RolloffOf(const AudioSource& source, float distance) {
    // The custom curve gets the uncapped share, so it may still change beyond `maxDistance`.
    // Without keys the factor is 1.
    if (source.rolloffMode == AudioRolloff::Custom)
        return source.curves.customRolloff.At(distance / source.maxDistance).value_or(1);
    distance = std::min(distance, source.maxDistance);
    // Past this line the capped distance is above `minDistance`, so `maxDistance` is too, and the
    // linear divisor below cannot be 0. With distances 1 and 500, a source 4 away gets 1/4
    // logarithmically, and 496/499 linearly.
    if (distance <= source.minDistance) return 1;
    if (source.rolloffMode == AudioRolloff::Logarithmic) return source.minDistance / distance;
    return (source.maxDistance - distance) / (source.maxDistance - source.minDistance);
}

void ApplyFiltersOf(const SceneObject& object, std::optional<float>& cutoff) {
    // Of several working filters the lowest cutoff counts. INFINITY stands in for "none yet".
    for (const AudioLowPassFilter* filter : object.GetAll<AudioLowPassFilter>())
        if (filter->IsWorking()) cutoff = std::min(cutoff.value_or(INFINITY), filter->cutoffFrequency);
}
}  // namespace

void Audio::Initialize() { FrameLoop::Current().onInputSources.Add(On<&Audio::Advance>(this)); }

std::uint64_t Audio::AddVoiceOf(AudioSource& source) {
    // A source is listed once, however many voices it has, or its voices would advance several
    // times per frame.
    if (std::ranges::find(_playing, &source, &Ref<AudioSource>::Get) == _playing.end()) _playing.emplace_back(&source);
    return ++_lastVoice;
}

void Audio::AddListener(AudioListener& listener) { _listeners.emplace_back(&listener); }

void Audio::RemoveListener(AudioListener& listener) {
    std::erase_if(_listeners, [&](const Ref<AudioListener>& each) { return each.Get() == &listener; });
}

void Audio::Advance() {
    const double seconds = Time().real - std::exchange(_advancedUntil, Time().real);
    // This goes first, so that the loop below meets only living sources.
    std::erase_if(_playing, [](const Ref<AudioSource>& source) { return !source || !source->IsPlaying(); });
    for (const Ref<AudioSource>& source : _playing) source->Advance(seconds);
}

std::vector<Heard> Audio::WhatIsHeard() const {
    std::vector<Heard> heard;
    for (const Ref<AudioSource>& source : _playing)
        if (source) Hear(*source, heard);
    return heard;
}

void Audio::Hear(const AudioSource& source, std::vector<Heard>& heard) const {
    const SceneObject* ears = _listeners.empty() ? nullptr : &_listeners.back()->Owner();
    glm::vec3 place = source.Owner().WorldPosition();
    // Turns the place into the listener's space. Without a listener it stays the world position.
    if (ears) place = glm::inverse(ears->WorldRotation()) * (place - ears->WorldPosition());

    const float distance = glm::length(place), share = distance / source.maxDistance;
    const float blend = std::clamp(source.curves.spatialBlend.At(share).value_or(source.spatialBlend), 0.f, 1.f);
    const float spread = source.curves.spread.At(share).value_or(source.spread);
    // The length carries how clear the direction is: blend 1 with spread 90 gives 0.5, blend 0
    // gives none.
    const glm::vec3 direction = Normalized(place) * blend * (1 - spread / 180);
    // The blend also decides how much distance matters: a rolloff of 0.2 at blend 0.5 gives 0.6,
    // at blend 0 it gives 1.
    const float gain = std::clamp(source.volume, 0.f, 1.f) * std::lerp(1.f, RolloffOf(source, distance), blend) *
                       _mixer->GainOf(source.output);

    std::optional<float> cutoff;
    if (!source.bypassEffects) ApplyFiltersOf(source.Owner(), cutoff);
    if (!source.bypassListenerEffects && ears) ApplyFiltersOf(*ears, cutoff);

    for (const AudioSource::Voice& voice : source.Voices())
        heard.push_back(
            {voice, source.loop && !voice.isOneShot, gain * voice.volumeScale, source.pitch, direction, cutoff});
}

}  // namespace engine
