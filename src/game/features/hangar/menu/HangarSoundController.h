#pragma once
#include "engine/sound/AudioClip.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/SoundMessages.h"

namespace engine {
class AudioSource;
}
namespace ui {
class TouchItem;
}

using HangarButtonSounds = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

/// Plays the hangar's button sounds on `PlaySoundMessage`, and the common one for each click that nobody gives a sound.
class HangarSoundController : public engine::Component {
public:
    /// Plays the sound and returns its length; 0 if the sound has no clip.
    float GetAudioClipLengthInSeconds(HangarButtonSounds sound);

protected:
    void OnWake() override;
    void OnLateFrame() override;

private:
    void OnClick(engine::Ref<ui::TouchItem> item);
    void OnPlaySound(const Novaru::Global::Messages::PlaySoundMessage& message) { Play(ClipOf(message.Sound)); }
    const engine::AudioClipPointer& ClipOf(HangarButtonSounds sound) const { return _clips.at(std::size_t(sound)); }
    void Play(const engine::AudioClipPointer& clip);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::AudioClipPointer> _clips;  // indexed by HangarButtonSounds; null is silent
    engine::Ref<engine::AudioSource> _source;
    std::optional<HangarButtonSounds> _soundOfClick;  // until the frame's end, unless another is played
};
