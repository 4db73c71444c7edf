/*
 * Passes movement and aim on to a soldier's Animator and connects the weapon's hand and look
 * targets with his IKController. AimAt keeps the point it used, and CamSightPoint returns it from
 * then on; before the first AimAt, that point lies straight ahead. OnWake fetches both components,
 * so it has to run before SetControls or AimAt.
 */
#include "game/features/diagnostics/yard/YardFigure.h"

#include "engine/animation/Animator.h"
#include "game/features/diagnostics/yard/YardScore.h"
#include "game/features/diagnostics/yard/YardWalker.h"
#include "game/features/soldier/IKController.h"
#include "game/features/soldier/WeaponKit.h"

using namespace engine;

COMPONENT(YardFigure, _weapon, _score);

namespace {
constexpr NameHash X_AXIS = "xAxis", Y_AXIS = "yAxis", AIMING_X = "aimingXAngle", AIMING_Y = "aimingYAngle";
constexpr float CLIP_SPEED = 1.831f;  // of the walk at factor 1
constexpr float WEAPON_HEIGHT = 1.3f, SIGHT_DISTANCE = 50;
constexpr float NEAREST_AIM = 4;  // metres; the weapon would swing wildly towards a nearer point
}  // namespace

void YardFigure::OnWake() {
    _animator = Owner().Get<Animator>();
    // Matches the animation to the walker's speed: a SPEED of twice CLIP_SPEED would play the walk
    // at factor 2.
    _animator->SetFloat("speedFactor", YardWalker::SPEED / CLIP_SPEED);

    _ikController = Owner().Get<IKController>();
    _ikController->AssignSoldierController(*this);
    _ikController->SetTargets(_weapon->LeftHandTarget(), _weapon->RightHandTarget(), _weapon->LookTarget(), nullptr);
}

void YardFigure::SetControls(const glm::vec2& axes) {
    _animator->SetFloat(X_AXIS, axes.x);
    _animator->SetFloat(Y_AXIS, axes.y);
    if (axes == glm::vec2(0)) _ikController->Stop();
}

void YardFigure::AimAt(const glm::vec3& point) {
    // A point 1 m away is pushed 3 m along the soldier's forward direction, which puts it at 4 m
    // if it lay straight ahead. Points at 4 m or more stay as they are.
    const float missing = std::max(0.f, NEAREST_AIM - glm::distance(point, WeaponPosition()));
    _aimPoint = point + Owner().Forward() * missing;
    // The conjugate of a unit quaternion is its inverse, so this is the aim in the soldier's own
    // axes and the angles count from where he faces.
    const glm::vec3 local = glm::conjugate(Owner().WorldRotation()) * (*_aimPoint - WeaponPosition());
    // The angles are in hundredths of a radian, negative to the right: with local.x equal to
    // local.z, 45 degrees to the right, the value is about -78.5. Upward angles are positive.
    _animator->SetFloat(AIMING_X, std::atan2(local.x, local.z) * -100);
    _animator->SetFloat(AIMING_Y, std::atan2(local.y, std::hypot(local.x, local.z)) * 100);
    // The weapon turns to the moved point as well, so that it agrees with the angles of the
    // animation.
    _weapon->Owner().LookAt(*_aimPoint);
}

glm::vec3 YardFigure::RootVelocity() const { return _animator->Velocity(); }

glm::vec3 YardFigure::CamSightPoint() const {
    return _aimPoint ? *_aimPoint : WeaponPosition() + Owner().Forward() * SIGHT_DISTANCE;
}

void YardFigure::StepSound() {
    // The score is optional; steps of a soldier without one are not counted.
    if (_score) ++_score->steps;
}

glm::vec3 YardFigure::WeaponPosition() const { return Owner().WorldPosition() + glm::vec3(0, WEAPON_HEIGHT, 0); }
