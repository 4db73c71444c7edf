/*
 * Turns what the soldier does into parameters of his animator, which then picks and blends the
 * clips. Most setters write one parameter straight through, and the flags for turns in place are
 * set by StandBodyRot and cleared again by ClearTurnFlags. The pace of the clips comes from his
 * speed and reload time, which the owner sends to all clients once the unit exists; later changes
 * of speed arrive through OnSpeedChanged and take precedence. OnWake has to find the animator
 * before anything else is called.
 */
#include "game/features/battle/units/soldier/SoldierAnimator.h"

#include "engine/animation/Animator.h"
#include "game/state/project/GameIdentity.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(SoldierAnimator);
// OnUnitCreated calls UpdateAnimatorParams by its name as a string, so a new name has to be
// changed there as well.
REMOTE_CALLS(SoldierAnimator, UpdateAnimatorParams, Run);

namespace {
constexpr NameHash TURN_LEFT = "turnLeft", TURN_RIGHT = "turnRight";
constexpr NameHash TURN_LEFT_90 = "turnLeft_90", TURN_RIGHT_90 = "turnRight_90";
constexpr NameHash AIMING_X = "aimingXAngle", AIMING_Y = "aimingYAngle", X_AXIS = "xAxis", Y_AXIS = "yAxis";
constexpr NameHash STOP_X = "stopDirX", STOP_Y = "stopDirY";
constexpr NameHash IS_RUN = "isRun", IS_RELOAD = "isReload", IS_THROW = "isThrow", IS_GRENADE = "isGrenade";
constexpr NameHash IS_PUNCH = "isPunch", IS_AIMING = "isAiming", IS_DEAD = "isDead", IS_FIRE = "isFire";
constexpr NameHash IS_SPRINT = "isSprint", FIRE_BURST_EFFECT = "FireBurstEffect";
constexpr NameHash SPEED_FACTOR = "speedFactor", RUN_FACTOR = "runFactor", RELOAD_FACTOR = "reloadFactor";
constexpr NameHash FIREBURST_FACTOR = "fireburstFactor";
constexpr NameHash FORCE_RESP = "forceResp", GRENADE_HIT = "GrenadeHit", LANDMINE_HIT = "LandmineHit";
constexpr NameHash PUNCH_TRIGGER = "IsPunchTrigger";

// Turns the unit's speed value into metres a second: 18.31 becomes 1.831, the walk clip's own
// pace.
constexpr float METRES_PER_SPEED = .1f;
constexpr float CLIP_RATE_OF_FIRE = 400;
constexpr float TURN_TWIST = .9f;  // beyond this value of "aimingXAngle" the feet follow the spine

bool IsVantorra() { return GameIdentity::IsGame(GameIdentity::Game::Vantorra); }
}  // namespace

// The model may be switched off at this moment, so inactive objects are searched too.
void SoldierAnimator::OnWake() { _animator = Owner().GetBelow<Animator>(Inactive::Too); }

float SoldierAnimator::SpeedFactor() const { return _animator->GetFloat(SPEED_FACTOR); }
void SoldierAnimator::SetThrow(bool isOn) { _animator->SetBool(IS_THROW, isOn); }
void SoldierAnimator::SetRun(bool isOn) { _animator->SetBool(IS_RUN, isOn); }
void SoldierAnimator::SetReload(bool isOn) { _animator->SetBool(IS_RELOAD, isOn); }
void SoldierAnimator::SetIsGrenade(bool isOn) { _animator->SetBool(IS_GRENADE, isOn); }
void SoldierAnimator::SetFire(bool isOn) { _animator->SetBool(IS_FIRE, isOn); }
void SoldierAnimator::SetSprint(bool isOn) { _animator->SetBool(IS_SPRINT, isOn); }
void SoldierAnimator::SetAiming(bool isOn) { _animator->SetBool(IS_AIMING, isOn); }
bool SoldierAnimator::IsDead() const { return _animator->GetBool(IS_DEAD); }

void SoldierAnimator::SetPunch(bool isOn) {
    _animator->SetBool(IS_PUNCH, isOn);
    // The trigger marks the start of a strike and the bool its duration, so switching off must not
    // fire it.
    if (isOn) _animator->SetTrigger(PUNCH_TRIGGER);
}

void SoldierAnimator::SetDeath(bool isOn) {
    _animator->SetBool(IS_DEAD, isOn);
    // A trigger stays set until a transition uses it up. Without the reset, a hit or strike from
    // just before his death could still play after it.
    if (IsVantorra())
        for (const NameHash trigger : {GRENADE_HIT, LANDMINE_HIT, PUNCH_TRIGGER}) _animator->ResetTrigger(trigger);
    SetPunch(false);
}

void SoldierAnimator::SetAimingAngles(float x, float y) {
    _animator->SetFloat(AIMING_X, x);
    _animator->SetFloat(AIMING_Y, y);
}

void SoldierAnimator::SetControls(const glm::vec2& axes) {
    _animator->SetFloat(X_AXIS, axes.x);
    _animator->SetFloat(Y_AXIS, axes.y);
}

void SoldierAnimator::SetStopDirection(const glm::vec2& direction) {
    if (!IsVantorra()) return;
    _animator->SetFloat(STOP_X, direction.x);
    _animator->SetFloat(STOP_Y, direction.y);
}

void SoldierAnimator::SetGrenadeHit() {
    if (IsVantorra()) _animator->SetTrigger(GRENADE_HIT);
}

void SoldierAnimator::SetLandmineHit() {
    if (IsVantorra()) _animator->SetTrigger(LANDMINE_HIT);
}

void SoldierAnimator::SetFireBurstEffect(bool isOn) {
    if (IsVantorra()) _animator->SetBool(FIRE_BURST_EFFECT, isOn);
}

// ---- turning in place

void SoldierAnimator::StandBodyRot(const glm::vec3& point) {
    if (!IsVantorra()) return;
    const glm::vec3 local = _animator->Owner().ToLocal(point);
    // In the model's own space negative x is left and negative z is behind. A point at (-2, 0, -3)
    // asks for the about-turn to the left. One at (3, 0, 2) asks for the quarter turn to the right
    // if "aimingXAngle" is .95, and clears the flags if it is .5.
    const bool isLeft = local.x < 0;
    if (local.z < 0 && !turnAround) _animator->SetBool(isLeft ? TURN_LEFT : TURN_RIGHT, true);
    else if (std::abs(_animator->GetFloat(AIMING_X)) > TURN_TWIST && !turn)
        _animator->SetBool(isLeft ? TURN_LEFT_90 : TURN_RIGHT_90, true);
    else ClearFlagsAnimator();
}

void SoldierAnimator::ClearFlagsAnimator() {
    turnAround = false;
    ClearTurnFlags();
}

void SoldierAnimator::OnForceResp() {
    // This leaves `turnAround` as it is; SoldierLife::Respawn clears that later through
    // ClearFlagsAnimator.
    ClearTurnFlags();
    _animator->SetTrigger(FORCE_RESP);
}

void SoldierAnimator::ClearTurnFlags() {
    turn = false;
    for (const NameHash flag : {TURN_LEFT, TURN_RIGHT, TURN_LEFT_90, TURN_RIGHT_90}) _animator->SetBool(flag, false);
}

// ---- the speed of the clips

void SoldierAnimator::OnUnitCreated() {
    const VehicleController& unit = Unit();
    // Only the owner sends, or each client with a copy would add a call of its own to the buffer.
    if (unit.IsMine())
        unit.NetworkView()->Call("UpdateAnimatorParams", realtime::CallTarget::AllBuffered,
                                 {unit.PlayerId(), unit.Speed(), unit.ReloadTime()});
}

void SoldierAnimator::OnSpeedChanged() {
    // From now on the speed in the buffered call counts as outdated.
    _hasSpeedChanged = true;
    SetSpeedFactors(Unit().Speed());
}

void SoldierAnimator::UpdateAnimatorParams(int, float speed, float reloadTime) {
    if (!HasUnit()) return;
    // A late joiner gets the buffered call after the speed that the owner has published since.
    if (!_hasSpeedChanged) SetSpeedFactors(std::abs(speed));
    // A reload of 4.334 s plays the clip at half its pace. Zero is left out because it would
    // divide by zero.
    if (reloadTime > 0) _animator->SetFloat(RELOAD_FACTOR, AVERAGE_RELOAD_TIME / reloadTime);
    // A rate of fire of 800 plays the burst at double pace.
    if (IsVantorra()) _animator->SetFloat(FIREBURST_FACTOR, Unit().ROF() / CLIP_RATE_OF_FIRE);
}

void SoldierAnimator::SetSpeedFactors(float speed) {
    _animator->SetFloat(SPEED_FACTOR, speed * METRES_PER_SPEED / AVERAGE_SPEED);
    Soldier().SetRunFactor(speed);
}

void SoldierAnimator::SetRunFactor(float speed) {
    // A speed of 21.62 gives a factor of 1: 2.162 m/s times 1.5 is the run clip's 3.243 m/s.
    _animator->SetFloat(RUN_FACTOR, speed * METRES_PER_SPEED * RUN_SPEED_FACTOR / AVERAGE_RUN_SPEED);
}
