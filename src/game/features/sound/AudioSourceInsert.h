#pragma once
#include "engine/sound/AudioSource.h"

/// One source of the audio dispatcher's pool.
struct AudioSourceInsert {
    /// Master sounds come from their place, except in the hangar; crashes always do; the other two never.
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
    /// Such a source belongs to whoever asked for it: it is neither handed out nor cleaned away.
    bool IsAttachedToSpecificGameObject = false;
};
