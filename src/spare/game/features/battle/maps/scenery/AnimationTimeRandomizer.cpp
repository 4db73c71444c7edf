#include "engine/animation/Animation.h"

using namespace engine;

/// Starts an animation at a random time and speed, so that copies of one object do not move in step.
class AnimationTimeRandomizer : public Component {
protected:
    void OnStart() override {
        if (!_animComponent->Clip()) return;
        const std::string clip = _animComponent->Clip()->Name();
        _animComponent->SetTime(clip, Random::Current().Range(_minOffsetTime, _maxOffsetTime));
        _animComponent->SetSpeed(clip, Random::Current().Range(_minSpeed, _maxSpeed));
    }

private:
    Ref<Animation> _animComponent;
    float _minOffsetTime = 0, _maxOffsetTime = 0, _minSpeed = 1, _maxSpeed = 1;
};
COMPONENT(AnimationTimeRandomizer, _animComponent, _minOffsetTime, _maxOffsetTime, _minSpeed, _maxSpeed);
