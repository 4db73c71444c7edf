#pragma once
#include "game/features/effects/Effect.h"

namespace engine {
class Animation;
}

/// The pooled effect of the animation on its object: plays that clip once, also one that is written to loop.
class AnimationEffect : public VFX::Effect {
public:
    void Play() override;
    void Stop() override;
    bool IsPlaying() const override;

protected:
    void OnWake() override;

private:
    engine::Ref<engine::Animation> _anim;
};
