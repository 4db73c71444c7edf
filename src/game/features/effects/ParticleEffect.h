#pragma once
#include "game/features/effects/Effect.h"

namespace engine {
class ParticleSystem;
}

/// The pooled effect of the particle system on its object, with the systems below that.
class ParticleEffect : public VFX::Effect {
public:
    void Play() override;
    void Stop() override;
    bool IsPlaying() const override;

protected:
    void OnWake() override;

private:
    engine::Ref<engine::ParticleSystem> _particleEffect;
};
