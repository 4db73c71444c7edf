#pragma once
#include "engine/Engine.h"

namespace ui {
class Sprite;
}

/// The hint for looking round by touch: between two arrows a hand comes down, slides sideways and lifts, over and over.
class SwipeLessonAnimation : public engine::Component {
public:
    /// Starts from the present alpha of each sprite.
    void Play();
    void Stop();

protected:
    void OnWake() override;

private:
    static constexpr float THRESHOLD = .99f, HAND_MOVE_LENGTH = 400;

    engine::Routine Fade(std::vector<engine::Ref<ui::Sprite>> sprites, float target, float rate);
    engine::Routine Animate();

    engine::Ref<ui::Sprite> _sprArrowLeft, _sprArrowRight, _sprHand, _sprCircle;
    engine::Ref<engine::SceneObject> _handWrapper, _wrapper;
    float _fadingSpeed = .1f;  // the share of the remaining way that the arrows' alpha covers in a frame
    float _handFadingRatio = .5f, _circleFadingRatio = 2;
    float _moveSpeed = 1.25f;  // units in a frame
};
