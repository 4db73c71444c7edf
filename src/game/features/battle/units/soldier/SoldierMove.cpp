#include "game/features/battle/units/soldier/SoldierMove.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierLife.h"
#include "game/features/battle/units/soldier/SoldierWeapon.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/soldier/IKController.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(SoldierMove, _centerOfMass);

namespace {
constexpr float AXIS_THRESHOLD = .1f;
constexpr double TARGET_UPDATE_RATE = 60;
constexpr float STARTING_AIMING_TIME = .5f;
/// The ground ray begins this high above his feet; if it meets nothing within BEGIN_FALL, he falls.
constexpr float RAY_HEIGHT = 1, BEGIN_FALL = 1.2f;
constexpr float LADDER_SPEED_SLIP_LIMIT = .8f;
constexpr float SPINE_REACH = .3f;        // radians
constexpr float NEAREST_TURN_AIM = .01f;  // metres
}  // namespace

bool SoldierMove::IsMoving(const glm::vec2& controls) {
    return std::abs(controls.x) > AXIS_THRESHOLD || std::abs(controls.y) > AXIS_THRESHOLD;
}

void SoldierMove::MovePlayer() {
    SoldierController& soldier = Soldier();
    SoldierAnimator& animator = soldier.Animator();
    if (animator.IsDead()) return;

    UpdateAnimatorSprint();
    const glm::vec2 controls{soldier.XAxisControl(), soldier.YAxisControl()};
    animator.SetControls(controls);
    UpdateMovementFlags(controls);

    const glm::vec3 aimPoint = _bodyAimSmoother.Update(_targetBodyAimPoint.Refresh(soldier.CamSightPoint()));
    if (!soldier.IsMoving()) animator.StandBodyRot(aimPoint);
    TurnBody(aimPoint);
    SpineRot(aimPoint);
    if (soldier.IsAiming()) {
        soldier.Weapon().ShiftAside(controls.x != 0);
        soldier.Weapon().LookAt(aimPoint);
    }
    UpdateAimStart();
    soldier.UpdateTopSpeeds();
}

/// After the animator, whose velocity it takes: in `MovePlayer` he would set off a frame later.
void SoldierMove::OnLateFrame() {
    if (!HasUnit() || !Unit().IsMine() || !Unit().IsAvailable() || !Soldier().IsSteeredByPlayer() ||
        Soldier().Animator().IsDead())
        return;
    ApplyGravityAndVelocity(_velocitySmoother.Update(_targetVelocity.Refresh(Soldier().Animator().Engine().Velocity())),
                            {Soldier().XAxisControl(), Soldier().YAxisControl()});
}

const glm::vec3& SoldierMove::Sample::Refresh(const glm::vec3& now) {
    constexpr double ROUNDING = 1e-6;  // at exactly 60 frames a second, every frame is due
    if (Time().scaled + ROUNDING < nextTime) return value;
    nextTime = Time().scaled + 1 / TARGET_UPDATE_RATE;
    return value = now;
}

void SoldierMove::OnUnitCreated() {
    if (Unit().IsMain()) Unit().Rb()->SetCenterOfMass(_centerOfMass);
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&SoldierMove::OnTankJoinedBattle>(this));
}

void SoldierMove::OnRespawned(bool) {
    _velocitySmoother.Force({});
    _targetVelocity = {};
    _bodyYawSmoother.Force(ToEuler(Owner().WorldRotation()).y);
    if (!Unit().IsMain() || !Camera::Main()) return;
    const SceneObject& lens = Camera::Main()->Owner();
    Soldier().SetCamSightPoint(lens.WorldPosition() + lens.Forward() * 100.f);
    _targetBodyAimPoint = {};
    _bodyAimSmoother.Force(Soldier().CamSightPoint());
}

// ---- walking

void SoldierMove::UpdateAnimatorSprint() {
    SoldierController& soldier = Soldier();
    soldier.SetIsSprinting(!soldier.IsBot() && !soldier.IsFiringBurst() && !soldier.Life().RecentlyRespawned());
    soldier.Animator().SetSprint(soldier.IsSprinting());
}

void SoldierMove::ApplyGravityAndVelocity(const glm::vec3& velocity, const glm::vec2& controls) {
    static const LayerMask BUMPERS = LayerMask::Of({"TankBumper", "ParallelWorld"});
    RigidBody& body = *Unit().Rb();
    const glm::vec3 current = body.Velocity();
    const LayerMask ground = DEFAULT_LAYERS & ~(BUMPERS | Layers::MaskOf(Unit().OwnLayer()));
    const glm::vec3 origin = body.Position() + glm::vec3(0, RAY_HEIGHT, 0);

    if (!_physics->Raycast(origin, {0, -1, 0}, BEGIN_FALL, ground, Triggers::Ignore)) {
        body.frozen.position.y = false;
        return body.SetVelocity({current.x, -std::abs(current.y), current.z});
    }
    body.SetVelocity({velocity.x, current.y, velocity.z});
    if (controls != glm::vec2(0)) body.frozen.position.y = false;
    else if (body.IsGrounded() && std::abs(current.y) <= LADDER_SPEED_SLIP_LIMIT) body.frozen.position.y = true;
}

void SoldierMove::UpdateMovementFlags(const glm::vec2& controls) {
    SoldierController& soldier = Soldier();
    soldier.SetIsMoving(IsMoving(controls));
    if (soldier.IsSteeredByPlayer()) SetIsTryRun(soldier.IsMoving());
    else soldier.Animator().SetRun(soldier.IsMoving());

    if (!soldier.IsMoving()) return soldier.Weapon().IkController().Stop();
    _prevAxis = controls;
    soldier.MarkActivity();
}

void SoldierMove::SetIsTryRun(bool isTryRun) {
    if (std::exchange(_tryRun, isTryRun) == isTryRun) return;
    ShareRun(isTryRun);
    if (!isTryRun) Soldier().Animator().SetStopDirection(_prevAxis);
}

void SoldierMove::ShareRun(bool isOn) {
    Unit().NetworkView()->Call("Run", realtime::CallTarget::All, {Unit().PlayerId(), isOn});
}

/// Repeats the `Run` call for a player who joins while this soldier runs.
void SoldierMove::OnTankJoinedBattle(int playerId) {
    if (_tryRun && !IBotRoster::IsBotId(playerId)) ShareRun(true);
}

// ---- turning and aiming

void SoldierMove::TurnBody(const glm::vec3& point) {
    SoldierController& soldier = Soldier();
    const glm::vec3 direction = ProjectOnPlane(point - soldier.Body()->WorldPosition(), {0, 1, 0});
    if (glm::length(direction) < NEAREST_TURN_AIM) return;
    if (!soldier.IsSteeredByPlayer()) return Owner().SetWorldRotation(LookRotation(direction));

    RigidBody& body = *soldier.Rb();
    if (!_bodyYawSmoother.IsInitialized()) _bodyYawSmoother.Force(ToEuler(body.Rotation()).y);
    const float yaw = _bodyYawSmoother.Update(glm::degrees(std::atan2(direction.x, direction.z)));
    body.MoveRotation(FromEuler({0, yaw, 0}));
    body.SetAngularVelocity({});
}

void SoldierMove::SpineRot(const glm::vec3& point) {
    const SoldierController& soldier = Soldier();
    const glm::vec2 angles =
        GetAimingDirection(glm::conjugate(soldier.Body()->WorldRotation()) * (point - soldier.WeaponPosition()));
    if (!soldier.IsSteeredByPlayer() && !IsWithinSpineReach(angles)) return;
    _aimingAngles = angles;
    BendSpine(_spineAnglesSmoother.Update(angles));
}

glm::vec2 SoldierMove::GetAimingDirection(const glm::vec3& local) {
    const float behind = local.x > 0 ? 1 : -1;
    return {local.z > 0 ? std::atan(local.x / local.z) : behind, std::atan2(local.y, std::hypot(local.x, local.z))};
}

bool SoldierMove::IsWithinSpineReach(const glm::vec2& angles) {
    return std::abs(angles.x) <= SPINE_REACH && std::abs(angles.y) <= SPINE_REACH;
}

void SoldierMove::BendSpine(const glm::vec2& angles) {
    Soldier().Animator().SetAimingAngles(angles.x * -100, angles.y * 100);
}

void SoldierMove::UpdateAimStart() {
    SoldierController& soldier = Soldier();
    if (soldier.IsAiming() && soldier.WeaponKit()) {
        if (!_startAiming) return;
        if (_waitinTime <= STARTING_AIMING_TIME) {
            _waitinTime += float(Time().delta);
            return;
        }
        _waitinTime = 0;
        _startAiming = false;
        soldier.PermitFire();
    } else if (soldier.IsReloading() && soldier.IsSteeredByPlayer()) {
        _waitinTime = 0;
        _startAiming = true;
        soldier.ForbidFire();
    }
}
