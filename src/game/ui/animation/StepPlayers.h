#pragma once
#include "engine/interface/Sprite.h"
#include "game/ui/animation/AnimUIComponent.h"

namespace AnimUI {

/// The base of the step animations: holds the step's settings and computes its back-and-forth motion.
class StepPlayer : public IAnimation {
public:
    void Init(const AnimUIComponent& step) override;

protected:
    float Half() const { return _step.Duration / _step.Speed / 2; }
    /// The fraction of the outward motion that one physics step covers; negative with `Reverse`.
    float Stride() const;
    /// The stride at a given time: its sign flips during the return motion.
    float Swing(float time) const { return std::fmod(time, 2 * Half()) < Half() ? Stride() : -Stride(); }

    AnimUIComponent _step;
    engine::Placement _start;
};

/// Fades a sprite in and back; with `Reverse`, out and back.
class Blink final : public StepPlayer {
public:
    void Init(const AnimUIComponent& step) override;
    void Anim(float time) override;
    void Reset() override;

private:
    engine::Ref<ui::Sprite> _sprite;
    float _startAlpha = 1;
};

/// A gleam: uncovers a sprite from the left while it fades. At rest it is invisible.
class GradientBlink final : public StepPlayer {
public:
    void Init(const AnimUIComponent& step) override;
    void Anim(float time) override;
    void Reset() override { Show(0, 1); }
    void Restore() override { Show(_defaultAlpha, 1); }

private:
    void Show(float alpha, float share);

    engine::Ref<ui::Sprite> _sprite;
    float _defaultAlpha = 1;
};

/// The base of the animations that rotate their target around its local z axis.
class TurningPlayer : public StepPlayer {
public:
    void Reset() override;

protected:
    void Turn(float degrees);
};

/// Turns its target all the way round.
class Rotator final : public TurningPlayer {
public:
    void Anim(float) override { Turn(180 * Stride()); }
};

/// Grows its target by a fifth and back.
class Scaling final : public StepPlayer {
public:
    void Anim(float time) override;
    void Reset() override;
};

}  // namespace AnimUI

namespace Anim {

/// Lifts its target a little and lets it down.
class Bounce final : public AnimUI::StepPlayer {
public:
    void Anim(float time) override;
    void Reset() override;
};

/// Tilts its target a little and back.
class Shake final : public AnimUI::TurningPlayer {
public:
    void Anim(float time) override;
};

}  // namespace Anim
