#pragma once
#include "engine/sound/AudioSource.h"

/// One source of the audio dispatcher's pool.
struct AudioSourceInsert {
    /// Whether a sound is spatial: `Crash` always, `Master` except in the hangar, the other two never.
    NAMED_ENUM_MEMBER(Channel, int, Master, Voice, Crash, SpatialBlendOff)

    static constexpr double RECENTLY_DURATION = 20;  // seconds

    void Play() {
        source->Play();
        lastPlayed = engine::Time().unscaled;
    }
    bool IsPlayedRecently() const { return engine::Time().unscaled < lastPlayed + RECENTLY_DURATION; }

    engine::Ref<engine::AudioSource> source;
    engine::Ref<engine::SceneObject> initialParent;
    Channel channel = Channel::Master;
    double lastPlayed = -INFINITY;
    /// The source was created by `CreateAudioSource`, and belongs to its caller: the pool neither reuses nor removes
    /// it.
    bool IsAttachedToSpecificGameObject = false;
};
