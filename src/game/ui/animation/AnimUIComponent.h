#pragma once
#include "engine/Engine.h"

namespace AnimUI {

NAMED_ENUM(AnimMode, int, Blink, GradientBlink, Rotator, Bounce, Shake, Scaling)

/// One step of an animation's sequence. It swings there and back `Speed` times in its duration.
struct AnimUIComponent {
    engine::Ref<engine::SceneObject> Target;
    AnimMode Mode = AnimMode::Blink;
    bool Reverse = false;
    float DelayBefore = 0, DelayAfter = 0;
    float Speed = 1, Duration = 0;
};

/// Plays one step.
class IAnimation {
public:
    virtual ~IAnimation() = default;
    /// Notes how it finds the target.
    virtual void Init(const AnimUIComponent& step) = 0;
    /// Once for each physics step.
    virtual void Anim(float time) = 0;
    /// Puts the target to rest.
    virtual void Reset() = 0;
    /// Leaves the target for the next player as it found it.
    virtual void Restore() { Reset(); }
};

}  // namespace AnimUI
