#include "game/state/project/sound/SoundSetItem.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/state/project/sound/AudioSourceExtensions.h"

COMPONENT(SoundSetItem, propertySource, items, repeats);

engine::AudioClipPointer SoundSetItem::GetRandom() const {
    std::vector<engine::AudioClipPointer> clips = items;
    if (!repeats) std::erase(clips, _last);
    return _last = CollectionExtensions::GetRandomItemOrDefault(clips.empty() ? items : clips);
}

bool SoundSetItem::PlayRandom(engine::AudioSource& source, float volume, float pitch) const {
    const engine::AudioClipPointer clip = GetRandom();
    if (!clip) return false;
    if (pitch > 0) source.pitch = pitch;
    AudioSourceExtensions::PlayVolumed(source, clip, volume);
    return true;
}
