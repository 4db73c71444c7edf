#include "game/features/effects/AnimationEffect.h"

#include "engine/animation/Animation.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;

COMPONENT(AnimationEffect);

void AnimationEffect::OnWake() {
    _anim = Owner().Get<engine::Animation>();
    if (_anim) _anim->SetPlaysOnce(true);
    else Log::Error(this, "there is no Animation component attached");
}

void AnimationEffect::Play() {
    if (!_anim) return;
    _anim->Rewind();
    _anim->Play();
}

void AnimationEffect::Stop() {
    if (_anim) _anim->Stop();
}

bool AnimationEffect::IsPlaying() const { return _anim && _anim->IsPlaying(); }
