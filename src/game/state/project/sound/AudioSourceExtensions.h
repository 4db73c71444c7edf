#pragma once
#include "engine/sound/AudioSource.h"

class SoundSetItem;

/// What the game does with sound sources.
namespace AudioSourceExtensions {

/// Once, over whatever else it plays; no clip is silence.
inline void PlayVolumed(engine::AudioSource& source, const engine::AudioClipPointer& clip, float volume) {
    source.PlayOneShot(clip, volume);
}

/// How loud it is, where it goes in the mixer, and how it is heard from afar.
void CopyProperties(engine::AudioSource& source, const engine::AudioSource& from);
void CopyProperties(engine::AudioSource& source, const SoundSetItem& set);

}  // namespace AudioSourceExtensions
