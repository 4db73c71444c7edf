/*
 * Limits how often one announcement is heard and plays a random variant of it.
 * CheckPlaybackAvailability is asked before Play, which restarts the interval and remembers the
 * sound for Stop and IsPlaying.
 */
#include "game/features/voice/VoiceClip.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/project/ProjectData.h"

bool VoiceClip::CheckPlaybackAvailability() {
    if (engine::Time().scaled < lastPlayedTime + intervalLimitSeconds) return false;
    // With a limit of 3, the first request passes, the second fails, and the third passes and
    // resets the count. A limit of 0 or 1 lets each request pass.
    if (++tries < triesLimit) return tries == 1;
    tries = 0;
    return true;
}

void VoiceClip::Play() {
    currentSound = CollectionExtensions::GetRandomItemOrDefault(variantSounds);
    if (Novaru::ProjectLayer::ProjectData::IsHangarScene()) AudioDispatcher::PlayClip(currentSound);
    else if (!BattleCamera::Instance) return;
    else
        AudioDispatcher::PlayClipAtPosition(currentSound, DEFAULT_VOICE_VOLUME_RATIO, AudioDispatcher::Channel::Voice,
                                            nullptr);
    // Not reached without a battle camera, so a line that was not heard does not start the
    // interval.
    lastPlayedTime = engine::Time().scaled;
}

void VoiceClip::Stop() const { AudioDispatcher::Stop(currentSound); }

bool VoiceClip::IsPlaying() const { return AudioDispatcher::IsPlaying(currentSound); }
