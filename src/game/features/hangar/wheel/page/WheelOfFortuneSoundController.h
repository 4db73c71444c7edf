#pragma once
#include "engine/sound/AudioSource.h"
#include "game/features/hangar/wheel/WheelView.h"

namespace WheelOfFortune {

NAMED_ENUM(SoundKey, int, Spin, RotationLoop, Stop, WinDialog, GetReward)

/// Plays the wheel's clips on the audio source of its object. It starts the prize's clips itself; `WheelTurningSound`
/// starts the others.
class WheelOfFortuneSoundController : public WheelView {
public:
    WheelOfFortuneSoundController() : WheelView("WheelOfFortuneSoundController") {}

    void PlayOneShot(SoundKey key);
    /// In a loop, until Stop.
    void Play(SoundKey key);
    void Stop();
    void SetPitch(float pitch) { _audioSource->pitch = pitch; }

protected:
    void OnWake() override;

private:
    void Subscribe(WheelOfFortuneData& data) override;
    void OnWheelStateChanged(WheelState state);
    void SettingsSubmitedMessageHandler();
    engine::AudioClipPointer FindClip(SoundKey key) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::AudioClipPointer> _soundClips;
    std::vector<SoundKey> _soundLabels;  // one for each clip
    engine::Ref<engine::AudioSource> _audioSource;
    std::map<SoundKey, engine::AudioClipPointer> _sounds;
};

}  // namespace WheelOfFortune
