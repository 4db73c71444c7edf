/*
 * Copies the settings that shape how a source sounds in space and where it is routed, from another
 * source or from the one a sound set holds; the clip and the loop flag are left as they are.
 */
#include "game/state/project/sound/AudioSourceExtensions.h"

#include "game/state/project/sound/SoundSetItem.h"

namespace AudioSourceExtensions {

void CopyProperties(engine::AudioSource& source, const engine::AudioSource& from) {
    source.rolloffMode = from.rolloffMode;
    source.output = from.output;
    source.minDistance = from.minDistance;
    source.maxDistance = from.maxDistance;
    source.volume = from.volume;
    source.spatialBlend = from.spatialBlend;
    source.spread = from.spread;
    source.curves = from.curves;
}

// The set must have a property source, as it is dereferenced here.
void CopyProperties(engine::AudioSource& source, const SoundSetItem& set) {
    CopyProperties(source, *set.propertySource);
}

}  // namespace AudioSourceExtensions
