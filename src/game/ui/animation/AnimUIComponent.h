#pragma once
#include "engine/Engine.h"

namespace AnimUI {

NAMED_ENUM(AnimMode, int, Blink, GradientBlink, Rotator, Bounce, Shake, Scaling)

/// One step of an animation's sequence. The motion goes out and back `Speed` times within `Duration`.
struct AnimUIComponent {
    engine::Ref<engine::SceneObject> Target;
    AnimMode Mode = AnimMode::Blink;
    bool Reverse = false;
    float DelayBefore = 0, DelayAfter = 0;
    float Speed = 1, Duration = 0;
};

/// Plays one step of an animation's sequence on its target.
class IAnimation {
public:
    virtual ~IAnimation() = default;
    /// Takes the step's settings and records the target's initial state.
    virtual void Init(const AnimUIComponent& step) = 0;
    /// Advances the animation; called once per physics step.
    virtual void Anim(float time) = 0;
    /// Puts the target into the animation's resting state.
    virtual void Reset() = 0;
    /// Returns the target to its initial state, ready for the next animation.
    virtual void Restore() { Reset(); }
};

}  // namespace AnimUI
