/*
 * Picks random clips from a set and plays them on a source the caller passes in. The clip picked
 * last is remembered, so that a set with repeats off can avoid it on the next draw.
 */
#include "game/state/project/sound/SoundSetItem.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/state/project/sound/AudioSourceExtensions.h"

COMPONENT(SoundSetItem, propertySource, items, repeats);

engine::AudioClipPointer SoundSetItem::GetRandom() const {
    const auto isLast = [this](const engine::AudioClipPointer& clip) { return clip == _last; };
    // A redraw must be able to end, so a set holding nothing but the last clip may repeat. An
    // empty set also counts, since all_of is true for it, and yields no clip.
    const bool mayRepeat = repeats || std::ranges::all_of(items, isLast);
    engine::AudioClipPointer clip;
    do clip = CollectionExtensions::GetRandomItemOrDefault(items);
    while (!mayRepeat && isLast(clip));
    return _last = clip;
}

bool SoundSetItem::PlayRandom(engine::AudioSource& source, float volume, float pitch) const {
    const engine::AudioClipPointer clip = GetRandom();
    if (!clip) return false;
    if (pitch > 0) source.pitch = pitch;
    AudioSourceExtensions::PlayVolumed(source, clip, volume);
    return true;
}
