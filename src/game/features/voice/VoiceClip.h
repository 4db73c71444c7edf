#pragma once
#include "engine/sound/AudioClip.h"
#include "game/features/sound/VoiceEventKey.h"

/// One announcement: its recorded variants, and how often it may be repeated.
struct VoiceClip {
    /// The volume of the voice in a battle, as a multiple of the player's sound volume.
    static constexpr float DEFAULT_VOICE_VOLUME_RATIO = 2;

    /// Counts a request, and tells whether the line may start now. Once the interval has passed, the first request
    /// may, and every one that brings the count to `triesLimit`.
    bool CheckPlaybackAvailability();
    /// Plays a random variant; in a battle only while there is a camera.
    void Play();
    void Stop() const;
    bool IsPlaying() const;

    VoiceEventKey eventKey{};
    std::vector<engine::AudioClipPointer> variantSounds;
    float intervalLimitSeconds = 0;
    int triesLimit = 0;
    /// A line does not interrupt one of a higher priority.
    float priority = 0;

    double lastPlayedTime = 0;
    int tries = 0;
    engine::AudioClipPointer currentSound;
};

RECORD(VoiceClip, eventKey, variantSounds, intervalLimitSeconds, triesLimit, priority);
