/*
 * Builds a sound in two steps: a positioned source with its clip and range, then a wrapper that
 * takes over its volume. Both belong to the unit's object, and callers keep only the wrapper.
 */
#include "game/features/battle/sound/SoundControllerBase.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/features/sound/AudioDispatcher.h"

COMPONENT(SoundControllerBase);

AudioWrapper& SoundControllerBase::SetAudioSource(engine::AudioClipPointer clip, bool loop, float selfVolume) {
    auto& source = Owner().Add<engine::AudioSource>();
    source.SetClip(std::move(clip));
    source.loop = loop;
    source.spatialBlend = 1;
    AudioDispatcher::SetUpRange(source);

    auto& wrapper = Owner().Add<AudioWrapper>();
    wrapper.Wrap(source, selfVolume);
    return wrapper;
}

void SoundControllerBase::Subscribe() { engine::LogError("protected virtual void Subscribe()"); }
