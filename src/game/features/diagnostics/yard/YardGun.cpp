#include "game/features/diagnostics/yard/YardGun.h"

#include "engine/physics/RigidBody.h"
#include "game/features/diagnostics/yard/YardCamera.h"
#include "game/features/diagnostics/yard/YardScore.h"

using namespace engine;

COMPONENT(YardGun, _camera, _score, _ball);

namespace {
constexpr double SECONDS_PER_SHOT = .125, BALL_SECONDS = 6;
constexpr float THROW_SPEED = 16, THROW_LIFT = 2.5f;
constexpr glm::vec3 HAND{.2f, 1.6f, 0};
}  // namespace

void YardGun::OnFrame() {
    if (_input->WentDown(Key::G)) ThrowBall();
    if (!_input->IsHeld(Key::MouseLeft)) return;
    if (_input->WentDown(Key::MouseLeft)) _nextShotTime = std::max(_nextShotTime, Time().scaled);
    for (; _nextShotTime <= Time().scaled; _nextShotTime += SECONDS_PER_SHOT) Shoot();
}

void YardGun::Shoot() {
    const std::optional<RaycastHit> hit = _camera->Target();
    if (!hit) return;
    ++_score->hits;
}

Flow YardGun::ThrowBall() {
    const glm::vec3 hand = Owner().ToWorld(HAND);
    const Ref<SceneObject> ball =
        &_ball.CloneTo(Scenes::Current().Root(), [&](SceneObject& copy) { copy.SetWorldPosition(hand); });
    ball->Get<Collider>()->SetIgnored(*Owner().Get<Collider>());
    ball->Get<RigidBody>()->SetVelocity(Normalized(_camera->AimPoint() - hand) * THROW_SPEED +
                                        glm::vec3(0, THROW_LIFT, 0));
    co_await Seconds(BALL_SECONDS);
    if (ball) ball->Destroy();
}
