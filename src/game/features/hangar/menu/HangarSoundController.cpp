/*
 * A click is not sounded at once: OnClick only remembers which sound it should have, and the late
 * step of the frame plays it. Every path to the speaker goes through Play, which forgets the
 * remembered sound. So a sound requested in between, by message or by a direct call, takes the
 * place of the click's sound instead of doubling it.
 */
#include "game/features/hangar/menu/HangarSoundController.h"

#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/Clicks.h"
#include "engine/sound/AudioSource.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/settings/Settings.h"

using namespace Novaru::Core::Analysis;
using namespace Novaru::Global::Messages;

COMPONENT(HangarSoundController, _clips);

namespace {
constexpr std::string_view TAB = "tab";  // the kind of tabs among the buttons
}

void HangarSoundController::OnWake() {
    // Clips missing at the end become null and stay silent, where ClipOf would otherwise throw
    // from at().
    _clips.resize(engine::ValuesOf<HangarButtonSounds>().size());
    _source = Owner().Get<engine::AudioSource>();
    if (!_source) {
        Log::Warning(this, fmt::format("DO NOT HAVE AUDIOSOURCE ON {}!", Name()));
        _source = &Owner().Add<engine::AudioSource>();
    }
    _messageBrokerGlobal->Receive<PlaySoundMessage>().Subscribe(engine::On<&HangarSoundController::OnPlaySound>(this));
    ui::onAnyClick->Add(engine::On<&HangarSoundController::OnClick>(this));
}

void HangarSoundController::OnClick(engine::Ref<ui::TouchItem> item) {
    const auto* button = dynamic_cast<const ui::Button*>(item.Get());
    // Any other item with neither a button's name nor a listener only covers what lies behind it.
    if (!button && !item->Name().starts_with("btn") && !item->onClick.HasListeners()) return;
    const bool isTab = button && button->Kind() == TAB;
    _soundOfClick = isTab ? HangarButtonSounds::TabSelectSound : HangarButtonSounds::Common;
}

void HangarSoundController::OnLateFrame() {
    // Play clears the request, so it sounds once and not in every later frame.
    if (_soundOfClick) Play(ClipOf(*_soundOfClick));
}

float HangarSoundController::GetAudioClipLengthInSeconds(HangarButtonSounds sound) {
    const engine::AudioClipPointer& clip = ClipOf(sound);
    Play(clip);
    return clip ? clip->Length() : 0;
}

void HangarSoundController::Play(const engine::AudioClipPointer& clip) {
    // Cleared before the clip is tested: a requested sound without a clip silences the click too.
    _soundOfClick.reset();
    if (clip) _source->PlayOneShot(clip, Settings::SoundVolume());
}
