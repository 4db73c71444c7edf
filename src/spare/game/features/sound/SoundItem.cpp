/*
 * Plays a click sound through the audio dispatcher, optionally just once until the component is
 * disabled. Waking connects the click, Play checks and sets the flag, and disabling clears it.
 */
#include "engine/interface/controls/TouchItem.h"
#include "engine/sound/AudioClip.h"
#include "game/features/sound/AudioDispatcher.h"

/// Plays a clip when the touch item beside it is clicked.
class SoundItem : public engine::Component {
protected:
    void OnWake() override {
        auto* item = Owner().Get<ui::TouchItem>();
        // The clip must be set by now, or no handler is added.
        if (item && _clickButtonSound) item->onClick.Add(engine::On<&SoundItem::Play>(this));
    }
    void OnDisabled() override { _isPlayed = false; }

private:
    void Play() {
        if (!IsWorking() || _isPlayed) return;
        AudioDispatcher::PlayClip(_clickButtonSound);
        _isPlayed = _playOncePerActivation;
    }

    engine::AudioClipPointer _clickButtonSound;
    bool _playOncePerActivation = false, _isPlayed = false;
};

COMPONENT(SoundItem, _clickButtonSound, _playOncePerActivation);
