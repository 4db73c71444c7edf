#pragma once
#include "engine/sound/AudioSource.h"

/// A stored set of interchangeable clips, such as steps on gravel.
class SoundSetItem : public engine::Component {
public:
    /// Returns a random clip; none if the set is empty.
    engine::AudioClipPointer GetRandom() const;
    /// False if there was nothing to play. A pitch of 0 or less leaves the source's as it is.
    bool PlayRandom(engine::AudioSource& source, float volume, float pitch = -1) const;

    /// Holds the settings for the sources that play the set.
    engine::OptionalRef<engine::AudioSource> propertySource;
    std::vector<engine::AudioClipPointer> items;
    /// Whether a clip may follow itself.
    bool repeats = true;

private:
    mutable engine::AudioClipPointer _last;
};
