#pragma once
#include "engine/sound/AudioSource.h"

class SoundSetItem;

/// Helpers for sound sources.
namespace AudioSourceExtensions {

/// Plays a clip once, on top of whatever the source is playing; a missing clip plays nothing.
inline void PlayVolumed(engine::AudioSource& source, const engine::AudioClipPointer& clip, float volume) {
    source.PlayOneShot(clip, volume);
}

/// Copies another source's volume, mixer routing and distance settings.
void CopyProperties(engine::AudioSource& source, const engine::AudioSource& from);
void CopyProperties(engine::AudioSource& source, const SoundSetItem& set);

}  // namespace AudioSourceExtensions
