#include "game/ui/tweens/TweenScale.h"

COMPONENT(TweenScale, _animationType, _tweenScale, _tweenDuration);

engine::Routine TweenScale::Animate() {
    const float half = _tweenDuration / 2;
    for (const auto& [from, to] : std::array{std::pair(_startScale, _tweenScale), std::pair(_tweenScale, _startScale)})
        for (float elapsed = 0; elapsed < half; elapsed += float(engine::Time().delta)) {
            Owner().SetScale(engine::Lerp(from, to, elapsed / half));
            co_await engine::NextFrame();
        }
    Finish();
}
