#include "game/ui/tweens/ScaleTween.h"

COMPONENT(ScaleTween, _onDownScale, _tweenDuration, _startDelay, ButtonDown, StartAnimation);

void ScaleTween::OnEnabled() {
    _pulse.Stop();
    ButtonDown();
}

void ScaleTween::ButtonDown() {
    if (_tweenDuration <= 0) return Owner().SetScale(_onDownScale);
    Owner().SetScale(_onUpScale);
    if (_pulse.IsRunning()) return;
    auto start = engine::On<&ScaleTween::StartAnimation>(this);
    engine::StopCalling(start);
    engine::CallLater(start, _startDelay);
}

void ScaleTween::StartAnimation() {
    _pulse.Stop();
    if (Owner().IsActiveInScene()) _pulse = Pulse();
}

engine::Routine ScaleTween::Pulse() {
    for (const auto& [from, to] : std::array{std::pair(_onUpScale, _onDownScale), std::pair(_onDownScale, _onUpScale)})
        for (float elapsed = 0; elapsed < _tweenDuration; elapsed += float(engine::Time().unscaledDelta)) {
            Owner().SetScale(engine::Lerp(from, to, elapsed / _tweenDuration));
            co_await engine::NextFrame();
        }
    Owner().SetScale(_onUpScale);
}
