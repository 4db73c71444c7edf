#pragma once
#include "game/ui/tweens/TweenBase.h"

/// Scales its object up to a target scale and back. The target is absolute, not a factor.
class TweenScale : public NV::TweenBase {
public:
    NAMED_ENUM_MEMBER(AnimationType, int, Wow)

protected:
    void OnInit() override { _startScale = Owner().Scale(); }
    void OnSetToInitialState() override { Owner().SetScale(_startScale); }
    bool IsParametersValid() const override { return _tweenDuration > 0 && _animationType == AnimationType::Wow; }
    engine::Routine Animate() override;

private:
    AnimationType _animationType = AnimationType::Wow;
    glm::vec3 _tweenScale{1.2f, 1.2f, 1}, _startScale{1};
    float _tweenDuration = .5f;
};
