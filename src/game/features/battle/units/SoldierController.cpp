/*
 * Answers the questions that the battle asks of a unit by passing them to the soldier's parts,
 * which OnWake looks up and keeps; the calls that use those parts must not come before it. In each
 * frame a soldier that this client owns is moved by its move part, while a copy follows its clone
 * part. The control axes come from the driver in `_autoMode` if there is one, and otherwise from
 * the player's input.
 */
#include "game/features/battle/units/SoldierController.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/IBotServices.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/battle/units/soldier/SoldierClone.h"
#include "game/features/battle/units/soldier/SoldierLife.h"
#include "game/features/battle/units/soldier/SoldierMove.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/battle/units/soldier/SoldierWeapon.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/input/Input.h"

using Novaru::Core::Analysis::Log;

COMPONENT(SoldierPart);
COMPONENT(SoldierController, _rotationSpeedInZoom, _xAxisAcceleration, _yAxisAcceleration);
REMOTE_CALLS(SoldierController, Respawn, CollideInform);

namespace {
constexpr float TUTORIAL_RATE_OF_FIRE = 450;
constexpr int TUTORIAL_ATTACK = 100;
}  // namespace

void SoldierController::OnWake() {
    _aiming = &Part<SoldierAiming>();
    _animator = &Part<SoldierAnimator>();
    _body = &Part<SoldierBody>();
    _clone = &Part<SoldierClone>();
    _life = &Part<SoldierLife>();
    _move = &Part<SoldierMove>();
    _sounds = &Part<SoldierSounds>();
    _weapon = &Part<SoldierWeapon>();
}

void SoldierController::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    VehicleController::OnNetworkInstantiate(info);
    // Checked after the base class has done its work, so a unit that has not joined is never asked
    // whether it is dead.
    if (HasJoined()) _life->CheckForDead();
}

void SoldierController::OnStart() {
    // The tutorial replaces the soldier's rate of fire and attack with fixed values; other battles
    // keep what he has.
    if (!_profileInfo->IsBattleTutorial()) return;
    SetROF(TUTORIAL_RATE_OF_FIRE);
    SetAttack(TUTORIAL_ATTACK);
}

void SoldierController::OnFrame() {
    if (!HasJoined() || !IsAvailable()) return;
    if (!IsMine()) {
        // A copy is placed before its gunsight is worked out, and never reaches MovePlayer below.
        _clone->MoveClone();
        _aiming->CloneGunsight();
        return;
    }
    _move->MovePlayer();
}

void SoldierController::Respawn(glm::vec3 position, glm::quat rotation, bool restoreLife, bool isFirstTime,
                                int playerId) {
    // A call that names another player is dropped, as is one that comes before this unit has
    // joined.
    if (!HasJoined() || playerId != PlayerId()) return;
    // The place and rotation come over the network, so they are checked before they reach the
    // soldier's life part; a bad pair is logged and leaves him as he was.
    if (SoldierState{.pos = position, .rot = rotation}.IsSound())
        _life->Respawn(position, rotation, restoreLife, isFirstTime);
    else Log::Warning(this, fmt::format("Player {} wants to respawn where nobody can stand", playerId));
}

// ---- his body and his weapon

engine::SceneObject* SoldierController::Body() const { return &_animator->Engine().Owner(); }

engine::Collider* SoldierController::BodyCollider() const { return &_body->BodyColliderStandalone(); }

engine::Collider* SoldierController::CritCollider() const { return &_body->HeadCollider(); }

// A collider that is switched off has no bounds, so these two ask its object.
glm::vec3 SoldierController::AimPoint() const { return BodyCollider()->Owner().ToWorld(BodyCollider()->Center()); }

glm::vec3 SoldierController::CritAimPoint() const { return CritCollider()->Owner().ToWorld(CritCollider()->Center()); }

WeaponKit* SoldierController::WeaponKit() const { return _weapon->HeldWeaponKit(); }

engine::SceneObject* SoldierController::CannonEnd() const { return _weapon->CannonEnd(); }

void SoldierController::ResetGunPosition() { _weapon->ResetGunPosition(); }

void SoldierController::GetWeaponParams(::WeaponKit& kit, engine::SceneObject* leftHandTarget,
                                        engine::SceneObject* rightHandTarget, engine::SceneObject* lookTarget,
                                        engine::SceneObject* cannonEnd) {
    _weapon->GetWeaponParams(kit, leftHandTarget, rightHandTarget, lookTarget, cannonEnd);
    // The weapon has brought new objects, which must take on the unit's visibility and layer;
    // otherwise a hidden soldier's weapon could be seen.
    AdoptNewObjects();
}

void SoldierController::OnAimingStatusChange(bool isAiming) {
    _weapon->OnAimingStatusChange(isAiming);
    _animator->SetAiming(isAiming);
}

// Rounds the x and z of the nearest waypoint: one at x 12.4 and z -3.6 gives the cell (12, -4).
// The height plays no part.
glm::ivec2 SoldierController::GridPosition() const {
    const auto waypoint = IWaypoints::Current ? IWaypoints::Current->GetClosestPoint(Position()) : std::nullopt;
    if (!waypoint) return glm::ivec2(std::numeric_limits<int>::min());
    return {engine::RoundToInt(waypoint->x), engine::RoundToInt(waypoint->z)};
}

// ---- what steers him

float SoldierController::XAxisControl() const {
    return _autoMode ? _autoMode->BotXAxisControl() : VehicleController::XAxisControl();
}

// Unlike the other two axes, this one is 0 for a dead or held soldier even when a driver steers
// him.
float SoldierController::YAxisControl() const {
    if (IsDead() || !IsCanMove()) return 0;
    return _autoMode ? _autoMode->BotYAxisControl() : Novaru::Input::GetAxis("Move Forward/Backward");
}

float SoldierController::TurretAxisControl() const {
    return _autoMode ? _autoMode->BotTurretAxisControl() : VehicleController::TurretAxisControl();
}

// A soldier with a driver ignores the fire button, so the player's finger cannot fire for him.
bool SoldierController::FirePrimaryBtn() const { return !_autoMode && VehicleController::FirePrimaryBtn(); }

void SoldierController::SetRunFactor(float speed) { _animator->SetRunFactor(speed); }

// The cap is applied before the acceleration: with a maximum speed of 5, a qualifier of .2 and a
// cap of .7, the product 1 is cut to .7 and then multiplied by the acceleration. A slow soldier
// below the cap turns as fast as without zoom.
float SoldierController::ZoomRotationSpeed() const {
    return _xAxisAcceleration * std::min(MaxSpeed() * _rotationSpeedQualifier, _rotationSpeedInZoom);
}

// Both results contain an acceleration factor, so after ResetAccelerations they are 0. The values
// are kept until the next call, and a change of speed or zoom shows only then.
void SoldierController::UpdateTopSpeeds() {
    _curMaxSpeed = MaxSpeed() * _yAxisAcceleration;
    // Without a battle camera the soldier counts as not zoomed.
    const bool isZoomed = BattleCamera::Instance && BattleCamera::Instance->IsZoomed();
    _curMaxRotationSpeed = isZoomed ? ZoomRotationSpeed() : RotationSpeed();
}
