#include "game/ui/tweens/AnimationScale.h"

#include "engine/tweens/Tweens.h"

COMPONENT(AnimationScale, _endValueScale, _scalingDuration, _delayTime, _loopsCount, _easeAnimation, _loopType);

void AnimationScale::OnEnabled() {
    _tween = engine::Sequence(*this)
                 .AppendInterval(_delayTime)
                 .Append(engine::tweens::Scale(Owner(), _endValueScale, _scalingDuration).SetEase(_easeAnimation))
                 .SetLoops(_loopsCount, _loopType);
}

void AnimationScale::OnDisabled() {
    _tween.Stop();
    Owner().SetScale(_startScale);
}
