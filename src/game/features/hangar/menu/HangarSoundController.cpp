#include "game/features/hangar/menu/HangarSoundController.h"

#include "engine/sound/AudioSource.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/settings/Settings.h"

using namespace Novaru::Core::Analysis;
using namespace Novaru::Global::Messages;

COMPONENT(HangarSoundController, _clips);

void HangarSoundController::OnWake() {
    _clips.resize(engine::ValuesOf<HangarButtonSounds>().size());
    _source = Owner().Get<engine::AudioSource>();
    if (!_source) {
        Log::Warning(this, fmt::format("DO NOT HAVE AUDIOSOURCE ON {}!", Name()));
        _source = &Owner().Add<engine::AudioSource>();
    }
    _messageBrokerGlobal->Receive<PlaySoundMessage>().Subscribe(engine::On<&HangarSoundController::OnPlaySound>(this));
}

float HangarSoundController::GetAudioClipLengthInSeconds(HangarButtonSounds sound) {
    const engine::AudioClipPointer& clip = ClipOf(sound);
    Play(clip);
    return clip ? clip->Length() : 0;
}

void HangarSoundController::Play(const engine::AudioClipPointer& clip) {
    if (clip) _source->PlayOneShot(clip, Settings::SoundVolume());
}
