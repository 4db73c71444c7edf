/*
 * Looks up a line by the player's language and its key, then lets it start if the crash flag, its
 * own limits and the priority of the running line allow it.
 */
#include "game/features/voice/VoiceManager.h"

#include "game/state/profile/ProfileInfo.h"

COMPONENT(VoiceManager, useDelay, delayBefore, _locales);

void VoiceManager::OnWake() {
    // Clips are copied, so the counters change in _clips only. If a language lists a key twice,
    // the later clip wins.
    for (const VoiceLocale& locale : _locales)
        for (const VoiceClip& clip : locale.clips) _clips[{locale.language, clip.eventKey}] = clip;
}

void VoiceManager::Play(VoiceEventKey key) {
    if (isCrashing && key != VoiceEventKey::Crashing) return;
    // The language is read at each call, so a change takes effect with the next line.
    const auto found = _clips.find({Language(_profileInfo->LanguageIndex), key});
    if (found == _clips.end()) return;

    VoiceClip& clip = found->second;
    // Comes before the priority check, so a request that loses to a running line still counts as a
    // try.
    if (!clip.CheckPlaybackAvailability()) return;
    if (_previousClip && _previousClip->IsPlaying()) {
        // Equal priorities interrupt: only a strictly higher one keeps the current line going.
        if (_previousClip->priority > clip.priority) return;
        _previousClip->Stop();
    }
    clip.Play();
    _previousClip = &clip;
}
