#pragma once
#include "engine/input/Input.h"

namespace engine {
class Tracer;
}
class YardCamera;
class YardScore;

/// The walker's weapons: the left button fires at what the camera aims at, and G throws a ball there.
class YardGun final : public engine::Component {
protected:
    void OnFrame() override;

private:
    void Shoot();
    engine::Flow ThrowBall();

    engine::Inject<engine::Input> _input;
    engine::Ref<YardCamera> _camera;
    engine::Ref<YardScore> _score;
    engine::Ref<engine::Tracer> _tracer;
    engine::Template _ball;
    double _nextShotTime = 0;
};
