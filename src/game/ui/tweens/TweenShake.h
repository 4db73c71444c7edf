#pragma once
#include "game/ui/tweens/TweenBase.h"

/// Shakes its object around its position, more weakly towards the end.
class TweenShake : public NV::TweenBase {
public:
    NAMED_ENUM_MEMBER(AnimationType, int, Perlin, Random, Periodic)

protected:
    void OnInit() override { _startPosition = Owner().Position(); }
    void OnSetToInitialState() override { Owner().SetPosition(_startPosition); }
    bool IsParametersValid() const override { return _duration > 0; }
    engine::Routine Animate() override;

private:
    glm::vec2 Swing(float progress, const glm::vec3& seeds) const;
    float Damper(float progress) const;

    engine::Inject<engine::Random> _random;
    AnimationType _animationType = AnimationType::Perlin;
    float _duration = .5f, _speed = 5, _magnitude = 10;
    glm::vec3 _startPosition{0};
};
