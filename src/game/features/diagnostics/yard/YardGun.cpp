/*
 * Fires at a steady rate while the left mouse button is held, and throws a ball on G. A shot takes
 * effect at once on the camera's target; the muzzle flash and the tracer are only for show, and
 * are left out when no weapon with a cannon end is found. Each ball runs in a coroutine of its
 * own, so several can be in flight while the shooting goes on.
 */
#include "game/features/diagnostics/yard/YardGun.h"

#include "engine/particles/Tracer.h"
#include "engine/physics/RigidBody.h"
#include "game/features/diagnostics/yard/YardCamera.h"
#include "game/features/diagnostics/yard/YardScore.h"
#include "game/features/effects/Effect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/soldier/WeaponKit.h"

using namespace engine;

COMPONENT(YardGun, _camera, _score, _tracer, _ball);

namespace {
constexpr double SECONDS_PER_SHOT = .125, BALL_SECONDS = 6;
constexpr float THROW_SPEED = 16, THROW_LIFT = 2.5f;
constexpr glm::vec3 HAND{.2f, 1.6f, 0};
// A normal with an upward part above .9 means a slope of less than about 26 degrees.
constexpr float LEVEL_GROUND = .9f;  // the least upward part of its normal

void ShowEffect(std::string_view path, const glm::vec3& place, const glm::vec3& direction) {
    Pool::PoolManager::GetObject<VFX::Effect>(path, false)->SetOrientation(place, LookRotation(direction));
}

}  // namespace

void YardGun::OnFrame() {
    if (_input->WentDown(Key::G)) ThrowBall();
    if (!_input->IsHeld(Key::MouseLeft)) return;
    // Moves the next shot up to now, or the time spent idle would be fired off in one burst. The
    // max keeps a wait that is still running, so fast clicking does not beat the fire rate.
    if (_input->WentDown(Key::MouseLeft)) _nextShotTime = std::max(_nextShotTime, Time().scaled);
    // Makes up for long frames: at .125 seconds per shot, a frame of .5 seconds fires about four
    // shots, all at the same aim.
    for (; _nextShotTime <= Time().scaled; _nextShotTime += SECONDS_PER_SHOT) Shoot();
}

void YardGun::Shoot() {
    const std::optional<RaycastHit> hit = _camera->Target();
    const auto* weapon = Owner().GetBelow<WeaponKit>();
    const SceneObject* muzzle = weapon ? weapon->CannonEnd() : nullptr;
    if (muzzle) {
        ShowEffect("Effects/MuzzleFlash", muzzle->WorldPosition(), muzzle->Forward());
        _tracer->Show(muzzle->WorldPosition(), _camera->AimPoint());
    }
    if (!hit) return;
    ++_score->hits;
    ShowEffect("Effects/Sparks", hit->point, hit->normal);
    if (hit->normal.y > LEVEL_GROUND) ShowEffect("Effects/Dust", hit->point, hit->normal);
}

Flow YardGun::ThrowBall() {
    const glm::vec3 hand = Owner().ToWorld(HAND);
    const Ref<SceneObject> ball =
        &_ball.CloneTo(Scenes::Current().Root(), [&](SceneObject& copy) { copy.SetWorldPosition(hand); });
    // The ball starts right at the thrower, and could bounce off his collider without this.
    ball->Get<Collider>()->SetIgnored(*Owner().Get<Collider>());
    // The lift is added after normalising, so a level throw leaves at about 16.2 and rises at
    // first, whatever the distance to the aim point.
    ball->Get<RigidBody>()->SetVelocity(Normalized(_camera->AimPoint() - hand) * THROW_SPEED +
                                        glm::vec3(0, THROW_LIFT, 0));
    co_await Seconds(BALL_SECONDS);
    // Something else may have destroyed the ball during the wait.
    if (ball) ball->Destroy();
}
