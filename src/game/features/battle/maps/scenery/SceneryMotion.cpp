/// Small components that keep a scene's objects moving.
#include "engine/animation/Animation.h"

using namespace engine;

/// Keeps its object on a target's place and rotation.
class EffectMover : public Component {
protected:
    void OnFrame() override {
        if (!_target) return;
        Owner().SetWorldPosition(_target->WorldPosition());
        Owner().SetWorldRotation(_target->WorldRotation());
    }

private:
    OptionalRef<SceneObject> _target;
};
COMPONENT(EffectMover, _target);

/// Turns its object about its own up axis.
class SpinningObject : public Component {
protected:
    void OnFrame() override {
        const glm::quat turn = FromEuler({0, _speed * float(Time().delta), 0});
        Owner().SetRotation(glm::normalize(Owner().Rotation() * turn));
    }

private:
    float _speed = 0;  // degrees a second
};
COMPONENT(SpinningObject, _speed);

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
