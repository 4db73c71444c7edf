/*
 * Makes the particle system on its object usable as a pooled effect.
 */
#include "game/features/effects/ParticleEffect.h"

#include "engine/particles/ParticleSystem.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;

COMPONENT(ParticleEffect);

void ParticleEffect::OnWake() {
    _particleEffect = Owner().Get<engine::ParticleSystem>();
    if (!_particleEffect) Log::Error(this, "there is no ParticleSystem component attached");
}

void ParticleEffect::Play() {
    if (_particleEffect) _particleEffect->Play();
}

void ParticleEffect::Stop() {
    if (_particleEffect) _particleEffect->Stop();
}

// Without a particle system this is false, so the base class returns the effect to its pool
// without waiting.
bool ParticleEffect::IsPlaying() const { return _particleEffect && _particleEffect->IsPlaying(); }
