#pragma once
#include "engine/sound/AudioClip.h"

/// Plays single sounds of a scene on a pool of sources.
class AudioDispatcher : public engine::Component {
public:
    static inline engine::Ref<AudioDispatcher> Instance;

    /// Plays a clip at the player's sound volume.
    virtual void PlayClip(engine::AudioClipPointer clip) = 0;
};
