#pragma once
#include "engine/sound/AudioClip.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/SoundMessages.h"

namespace engine {
class AudioSource;
}

using HangarButtonSounds = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

/// Plays the hangar's button sounds on `PlaySoundMessage`.
class HangarSoundController : public engine::Component {
public:
    /// Plays the sound and returns its length; 0 if the sound has no clip.
    float GetAudioClipLengthInSeconds(HangarButtonSounds sound);

protected:
    void OnWake() override;

private:
    void OnPlaySound(const Novaru::Global::Messages::PlaySoundMessage& message) { Play(ClipOf(message.Sound)); }
    const engine::AudioClipPointer& ClipOf(HangarButtonSounds sound) const { return _clips.at(std::size_t(sound)); }
    void Play(const engine::AudioClipPointer& clip);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::AudioClipPointer> _clips;  // indexed by HangarButtonSounds; null is silent
    engine::Ref<engine::AudioSource> _source;
};
