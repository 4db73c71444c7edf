/*
 * Holds the hangar soldier's weapon by setting both hands' goals on the Animator's IK event.
 * SetTargets may come from outside or from OnWake, in either order, and prepares the grips, the
 * hold record and the weapon type. Each pass then either releases the hands, while the weapon is
 * in the shop, or scales the weapon once and applies the grips.
 */
#include "game/features/soldier/IKHangarController.h"

#include "engine/animation/Animator.h"
#include "engine/animation/HumanRig.h"
#include "game/features/soldier/WeaponKit.h"

using namespace engine;

COMPONENT(IKHangarController);

namespace {
constexpr NameHash WEAPON_TYPE = "WeaponType", LEFT_HAND_WEIGHT = "IKLeftHandWeight";
}

void IKHangarController::OnWake() {
    ResetBodyPosition();
    if (Animator* animator = FindAnimator()) animator->onIk.Add(On<&IKHangarController::OnIk>(this));
    if (auto* rig = Owner().Get<HumanRig>()) rig->SetHoldsFeet(false);  // the feet turn with the stand
    // A weapon that was set before waking takes precedence over the one in the model.
    if (auto* kit = Owner().GetBelow<WeaponKit>(Inactive::Too); kit && !_weaponKit) SetTargets(*kit);
}

/// Looked up at each use, because SetTargets may be called before OnWake.
Animator* IKHangarController::FindAnimator() const { return Owner().Get<Animator>(); }

void IKHangarController::SetTargets(WeaponKit& kit) {
    _weaponKit = &kit;
    // This overload clears the hold record, so the lookup has to come after it.
    SetTargets(kit.LeftHandTarget(), kit.RightHandTarget(), kit.LookTarget());
    if (_settings) _currentSettingsItem = _settings->GetSettingItem(kit.Id());
    if (Animator* animator = FindAnimator()) animator->SetInteger(WEAPON_TYPE, kit.WeaponType());
}

void IKHangarController::SetTargets(const Target& left, const Target& right, const Target& look) {
    _leftHand.target = left;
    _rightHand.target = right;
    _lookTarget = look;
    _currentSettingsItem = nullptr;
    // Lets the next IK pass scale the new weapon.
    _weaponScaleApplied = false;
    ResetBodyPosition();
}

void IKHangarController::ResetBodyPosition() {
    Owner().SetPosition(glm::vec3(0));
    Owner().SetRotation({1, 0, 0, 0});
}

void IKHangarController::OnIk() {
    if (!IsWorking()) return;
    if (_weaponKit && _weaponKit->IsInShop()) return LetGo();
    // The exchange stands last in the condition, so the flag is used up only when there are both a
    // weapon and a record to scale it by.
    if (_weaponKit && _currentSettingsItem && !std::exchange(_weaponScaleApplied, true))
        _weaponKit->Owner().SetScale(_settings->ScaleOf(*_currentSettingsItem));
    ApplyIK();
}

// Zero weights give hands and head back to the clips. It is called from the Animator's own event,
// hence no check for a missing Animator.
void IKHangarController::LetGo() {
    ResetBodyPosition();
    Animator& animator = *FindAnimator();
    animator.Goal(IkGoal::LeftHand).SetWeights(0);
    animator.Goal(IkGoal::RightHand).SetWeights(0);
    animator.SetLookAtWeight(0);
}

void IKHangarController::ApplyIK() {
    Animator* animator = FindAnimator();
    if (!animator) return;
    if (const auto* item = _currentSettingsItem) {
        _leftHand.SetOffsets(item->LeftPositionDelta, item->LeftAngleDelta);
        _rightHand.SetOffsets(item->RightPositionDelta, item->RightAngleDelta);
    }
    animator->Goal(IkGoal::LeftHand) = _leftHand.Goal(animator->GetFloat(LEFT_HAND_WEIGHT));
    // The right hand holds on at full weight, while a parameter of the Animator fades the left.
    animator->Goal(IkGoal::RightHand) = _rightHand.Goal(1);
}
