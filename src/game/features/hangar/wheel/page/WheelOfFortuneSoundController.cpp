/*
 * Gives the wheel's sounds one shared audio source and a map from key to clip. `OnWake` builds the
 * map and reads the stored volume, and a settings message makes it read the volume again. Changes
 * of the wheel's state start the prize sounds, while other code calls `Play`, `PlayOneShot`,
 * `SetPitch` and `Stop`. Because the source is shared, a pitch set for one sound stays until
 * something sets it again.
 */
#include "game/features/hangar/wheel/page/WheelOfFortuneSoundController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"

COMPONENT(WheelOfFortune::WheelOfFortuneSoundController, _soundClips, _soundLabels);

namespace WheelOfFortune {

static constexpr auto VOLUME_KEY = "SoundVolume";
static constexpr float DEFAULT_SOUND_VOLUME = 0.5f;

void WheelOfFortuneSoundController::OnWake() {
    _audioSource = Owner().Get<engine::AudioSource>();
    _audioSource->volume = engine::Preferences::Current().GetFloat(VOLUME_KEY, DEFAULT_SOUND_VOLUME);
    // Labels and clips are paired by index. Surplus clips are ignored, a label without a clip
    // makes `at` throw, and of two equal labels the later one wins.
    for (std::size_t index = 0; index < _soundLabels.size(); ++index)
        _sounds[_soundLabels[index]] = _soundClips.at(index);
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::SettingsSubmitedMessage>().Subscribe(
        engine::On<&WheelOfFortuneSoundController::SettingsSubmitedMessageHandler>(this));
}

void WheelOfFortuneSoundController::Subscribe(WheelOfFortuneData& data) {
    data.SubscribeToChangeWheelState(engine::On<&WheelOfFortuneSoundController::OnWheelStateChanged>(this));
}

void WheelOfFortuneSoundController::OnWheelStateChanged(WheelState state) {
    if (state == WheelState::ReadyToGetReward) PlayOneShot(SoundKey::WinDialog);
    if (state == WheelState::RewardReceived) PlayOneShot(SoundKey::GetReward);
}

void WheelOfFortuneSoundController::SettingsSubmitedMessageHandler() {
    _audioSource->volume = engine::Preferences::Current().GetFloat(VOLUME_KEY);
}

// A label whose clip is null counts as missing too. Both cases are logged and give null, on which
// the callers leave the source as it is.
engine::AudioClipPointer WheelOfFortuneSoundController::FindClip(SoundKey key) const {
    const auto found = _sounds.find(key);
    if (found != _sounds.end() && found->second) return found->second;
    engine::LogInfo("AudioClip with key \"{0}\" not found!", engine::NameOf(key));
    return nullptr;
}

void WheelOfFortuneSoundController::PlayOneShot(SoundKey key) {
    const auto clip = FindClip(key);
    if (!clip) return;
    // `WheelTurningSound` may have left the source at a low pitch, which would distort this clip.
    SetPitch(1);
    _audioSource->PlayOneShot(clip);
}

void WheelOfFortuneSoundController::Play(SoundKey key) {
    const auto clip = FindClip(key);
    if (!clip) return;
    // The loop starts at normal pitch, and `WheelTurningSound` then lowers it as the wheel slows
    // down.
    SetPitch(1);
    _audioSource->SetClip(clip);
    _audioSource->loop = true;
    _audioSource->Play();
}

void WheelOfFortuneSoundController::Stop() {
    _audioSource->SetClip(nullptr);
    _audioSource->Stop();
}

}  // namespace WheelOfFortune
