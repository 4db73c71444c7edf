/*
 * Runs on the Animator's IK event and sets the soldier's look position and the goals of both
 * hands. Each pass reads the aim from the soldier, takes the hold record of his weapon, and then
 * places the hands with that record's offsets, so the order within OnIk matters. The soldier has
 * to be assigned before the targets are set, because the weapon is read from him at that moment.
 * Clip events take a separate path, straight on to the soldier or the horn.
 */
#include "game/features/soldier/IKController.h"

#include "engine/animation/Animator.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;

COMPONENT(IKController, _ikTargetUpdateRate, _lookAtSmoothTime, Stop, LeftStep, RightStep, Recharging, SetActiveHorn,
          ReleaseWeapon);

namespace {
constexpr NameHash LEFT_HAND = "LeftHand";

bool IsVantorra() { return GameIdentity::IsGame(GameIdentity::Game::Vantorra); }
}  // namespace

void IKController::OnWake() {
    _settings = ::WeaponHoldSettings::Instance();
    _lookAtSmoother = {{}, _lookAtSmoothTime};
    _animator = Owner().Get<Animator>();
    if (_animator) _animator->onIk.Add(On<&IKController::OnIk>(this));
}

void IKController::SetTargets(const Target& left, const Target& right, const Target& look, const Target& horn) {
    _leftHand.target = left;
    _rightHand.target = right;
    _lookTarget = look;
    _horn = horn;
    _weaponKit = _soldier ? _soldier->HeldWeaponKit() : nullptr;
}

// Call it after SetTargets and before SetTarget: "Default" records the left hand's target as it is
// now, and is the way back to it.
void IKController::SetExtraPoints(const Target& horn, const Target& shutter) {
    _extraPoints = {{"Horn", horn}, {"Shutter", shutter}, {"Default", _leftHand.target}};
}

void IKController::SetTarget(const std::string& name) {
    if (const Target point = ExtraPoint(name); point && IsVantorra()) _leftHand.target = point;
}

IKController::Target IKController::ExtraPoint(std::string_view name) const {
    const auto found = _extraPoints.find(name);
    return found == _extraPoints.end() ? nullptr : found->second;
}

void IKController::Step(LastStep foot) {
    // The exchange stores the new foot and compares the old one: Left, Left, Right makes two
    // sounds, while Left, Stop, Left also makes two.
    if (std::exchange(_stat, foot) != foot && _soldier) _soldier->StepSound();
}

void IKController::Recharging() {
    if (_soldier) _soldier->PlayReloadSound(false);
}

void IKController::SetActiveHorn(int state) {
    if (_horn) _horn->SetActive(state > 0);
}

void IKController::ReleaseWeapon() {
    if (_soldier) _soldier->ReleaseWeapon();
}

void IKController::OnIk() {
    if (!IsWorking() || !_soldier) return;
    Look();
    TakeHoldSettings();
    PlaceLeftHand();
    PlaceRightHand();
}

void IKController::Look() {
    // Limits how often the sight point is read: a rate of 60 allows a new one every 1/60 of a
    // second. The smoothing below still runs at each pass.
    if (Time().scaled >= _nextIKTargetUpdateTime) {
        _targetLookAt = _soldier->CamSightPoint();
        _nextIKTargetUpdateTime = Time().scaled + 1 / _ikTargetUpdateRate;
    }
    // Starts the smoothing at the first finite point, so that the head does not swing in from the
    // origin.
    if (!_lookAtSmoother.IsInitialized() && IsFinite(_targetLookAt)) _lookAtSmoother.Force(_targetLookAt);
    _animator->SetLookAtPosition(_lookAtSmoother.Update(_targetLookAt));
}

// Looks the record up anew at each pass, so with a weapon in hand it replaces what SetSettingsItem
// has set.
void IKController::TakeHoldSettings() {
    if (!_settings || !_weaponKit) return;
    _settingsItem = _settings->GetSettingItem(_weaponKit->Id());
    if (_settingsItem) _weaponKit->Owner().SetScale(_settings->ScaleOf(*_settingsItem));
}

void IKController::PlaceLeftHand() {
    if (_settingsItem) _leftHand.SetOffsets(_settingsItem->LeftPositionDelta, _settingsItem->LeftAngleDelta);
    IkTarget goal = _leftHand.Goal(_animator->GetFloat(LEFT_HAND));
    if (_leftHand.target && IsVantorra()) {
        // At its default point the hand takes the target's plain rotation, without the record's
        // angles; the position keeps its offset.
        if (_leftHand.target == ExtraPoint("Default")) goal.rotation = _leftHand.target->WorldRotation();
        else goal.rotationWeight = 0;  // the clips determine the hand's rotation
    }
    _animator->Goal(IkGoal::LeftHand) = goal;
}

void IKController::PlaceRightHand() {
    if (_settingsItem) _rightHand.SetOffsets(_settingsItem->RightPositionDelta, _settingsItem->RightAngleDelta);
    // At weight 0 the clip alone moves the hand.
    _animator->Goal(IkGoal::RightHand) = _rightHand.Goal(_soldier->IsAiming() ? 1 : 0);
}
