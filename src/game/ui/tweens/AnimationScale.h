#pragma once
#include "engine/tweens/Tween.h"

/// Pulses its object's scale while it is shown, with a pause in each loop.
class AnimationScale : public engine::Component {
protected:
    void OnWake() override { _startScale = Owner().Scale(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    glm::vec3 _endValueScale{1}, _startScale{1};
    float _scalingDuration = 0, _delayTime = 0;  // seconds
    int _loopsCount = engine::Tween::ENDLESS;
    engine::Ease _easeAnimation = engine::Ease::Linear;
    engine::LoopType _loopType = engine::LoopType::Yoyo;
    engine::Tween _tween;
};
