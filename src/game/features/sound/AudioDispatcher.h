#pragma once
#include "engine/sound/AudioClip.h"

/// Plays single sounds of a scene on a pool of sources.
class AudioDispatcher : public engine::Component {
public:
    static inline engine::Ref<AudioDispatcher> Instance;

    /// At the player's volume for sounds.
    virtual void PlayClip(engine::AudioClipPointer clip) = 0;
};
