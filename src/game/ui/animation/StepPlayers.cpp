/*
 * Moves, turns, scales or fades a step's target in small increments, one for each physics step.
 * Init records the starting state, Anim changes the current state, and Reset goes back to the
 * recorded one, so rounding errors do not build up from run to run. GradientBlink differs: it
 * computes its look from the time, and its Reset hides the sprite. Without a target or sprite,
 * playing does nothing.
 */
#include "game/ui/animation/StepPlayers.h"

#include "game/common/logging/Log.h"

static constexpr float BOUNCE_HEIGHT = 10, SHAKE_DEGREES = 10, GROWTH = .2f;

namespace AnimUI {

void StepPlayer::Init(const AnimUIComponent& step) {
    _step = step;
    if (step.Target) _start = step.Target->Place();
}

// With a Duration of 2 and a Speed of 1, Half is 1 second, so a physics step of .02 seconds gives
// a stride of .02, or -.02 with Reverse: 50 steps for the way out.
float StepPlayer::Stride() const { return float(engine::Clock::PHYSICS_STEP) / (_step.Reverse ? -Half() : Half()); }

void Blink::Init(const AnimUIComponent& step) {
    StepPlayer::Init(step);
    if (!step.Target) return;
    _sprite = step.Target->Get<ui::Sprite>();
    if (_sprite) _startAlpha = _sprite->Color().a;
    else Novaru::Core::Analysis::Log::Error("Не найден компонент UiKitSprite в объекте: " + step.Target->Name());
}

void Blink::Anim(float time) {
    if (!_sprite) return;
    // The alpha moves between its start and 1, or between 0 and its start with Reverse. A sprite
    // that is opaque at the start therefore changes only with Reverse.
    float least = _step.Reverse ? 0 : _startAlpha, most = _step.Reverse ? _startAlpha : 1;
    _sprite->SetAlpha(std::clamp(_sprite->Color().a + (most - least) * Swing(time), least, most));
}

void Blink::Reset() {
    if (_sprite) _sprite->SetAlpha(_startAlpha);
}

void GradientBlink::Init(const AnimUIComponent& step) {
    StepPlayer::Init(step);
    if (!step.Target) return;
    _sprite = step.Target->Get<ui::Sprite>();
    if (_sprite) _defaultAlpha = _sprite->Color().a;
    else engine::LogError("Компонент sprite не является объектом UiKitClippedSprite: {}", step.Target->Name());
}

void GradientBlink::Anim(float time) {
    if (!_sprite) return;
    time = std::fmod(time, 2 * Half());
    // At .25 seconds into a longer outward half, the left half is uncovered at 1 - .0625 = .9375
    // of the default alpha. The return half keeps the share last shown.
    Show(_defaultAlpha * engine::Clamp01(1 - time * time), time < Half() ? 2 * time : _sprite->Shown().max.x);
}

void GradientBlink::Show(float alpha, float share) {
    if (!_sprite) return;
    _sprite->SetAlpha(alpha);
    _sprite->SetShown({{0, 0}, {share, 1}});
}

void TurningPlayer::Turn(float degrees) {
    if (_step.Target) _step.Target->SetRotation(_step.Target->Rotation() * engine::FromEuler({0, 0, degrees}));
}

void TurningPlayer::Reset() {
    if (_step.Target) _step.Target->SetRotation(_start.rotation);
}

void Scaling::Anim(float time) {
    if (!_step.Target) return;
    // Both axes grow by the same amount, taken from the smaller one: a start scale of (1, 2) peaks
    // near (1.2, 2.2).
    float change = std::min(_start.scale.x, _start.scale.y) * GROWTH * Swing(time);
    _step.Target->SetScale({glm::vec2(_step.Target->Scale()) + change, 0});
}

void Scaling::Reset() {
    if (_step.Target) _step.Target->SetScale({glm::vec2(_start.scale), 0});
}

}  // namespace AnimUI

namespace Anim {

void Bounce::Anim(float time) {
    if (!_step.Target) return;
    float lowest = _start.position.y - (_step.Reverse ? BOUNCE_HEIGHT : 0);
    // From a start height of 100 the target stays within 100 to 110, or 90 to 100 with Reverse.
    float y = std::clamp(_step.Target->Position().y + BOUNCE_HEIGHT * Swing(time), lowest, lowest + BOUNCE_HEIGHT);
    _step.Target->SetPosition({_start.position.x, y, _start.position.z});
}

void Bounce::Reset() {
    if (_step.Target) _step.Target->SetPosition(_start.position);
}

void Shake::Anim(float time) { Turn(SHAKE_DEGREES * Swing(time)); }

}  // namespace Anim
