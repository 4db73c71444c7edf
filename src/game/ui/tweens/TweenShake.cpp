#include "game/ui/tweens/TweenShake.h"

#include <glm/gtc/noise.hpp>

COMPONENT(TweenShake, _animationType, _duration, _speed, _magnitude);

static constexpr float LARGEST_SEED = 1000;

engine::Routine TweenShake::Animate() {
    auto seed = [this] { return _random->Range(-LARGEST_SEED, LARGEST_SEED); };
    const glm::vec3 seeds{seed(), seed(), seed()};
    for (float elapsed = 0; elapsed < _duration;) {
        elapsed += float(engine::Time().delta);
        float progress = elapsed / _duration;
        Owner().SetPosition(_startPosition + glm::vec3(Swing(progress, seeds) * _magnitude * Damper(progress), 0));
        co_await engine::NextFrame();
    }
    Finish();
}

/// From -1 to 1 in x and in y.
glm::vec2 TweenShake::Swing(float progress, const glm::vec3& seeds) const {
    float time = progress * _speed;
    if (_animationType == AnimationType::Random) return {_random->Range(-1.f, 1.f), _random->Range(-1.f, 1.f)};
    if (_animationType == AnimationType::Periodic) return {std::sin(seeds.x + time), std::cos(seeds.y + time)};
    glm::vec2 noise(glm::perlin(glm::vec2(seeds.z + time, 0)), glm::perlin(glm::vec2(0, seeds.z + time)));
    return glm::clamp(noise, -1.f, 1.f);
}

float TweenShake::Damper(float progress) const {
    return 1 - engine::InverseLerp(_animationType == AnimationType::Perlin ? .5f : .75f, 1, progress);
}
