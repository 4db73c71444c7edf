#include "game/ui/tweens/AnimationScale.h"

#include "engine/tweens/Tweens.h"

COMPONENT(AnimationScale, _endValueScale, _scalingDuration, _delayTime, _loopsCount, _easeAnimation, _loopType);

void AnimationScale::OnEnabled() {
    const float seconds = _delayTime + _scalingDuration;
    const auto begin = [] { return 0.F; };
    const auto show = [this, seconds](float time) {
        const float share = engine::Eased(_easeAnimation, engine::InverseLerp(_delayTime, seconds, time));
        Owner().SetScale(glm::mix(_startScale, _endValueScale, share));
    };
    _tween = engine::tweens::Number(*this, begin, show, seconds, seconds)
                 .SetEase(engine::Ease::Linear)
                 .SetLoops(_loopsCount, _loopType);
}

void AnimationScale::OnDisabled() {
    _tween.Stop();
    Owner().SetScale(_startScale);
}
