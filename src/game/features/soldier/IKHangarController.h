#pragma once
#include "game/features/soldier/HandGrip.h"
#include "game/features/soldier/WeaponHoldSettings.h"

namespace engine {
class Animator;
}
class WeaponKit;

/// Sits beside the Animator of the hangar's soldier, and puts his hands on his weapon. He begins with the weapon that
/// his model comes with, if any.
class IKHangarController : public engine::Component {
public:
    using Target = engine::Ref<engine::SceneObject>;

    const std::shared_ptr<WeaponHoldSettings>& GetWeaponHoldSettings() const { return _settings; }
    /// Takes the weapon's targets, its hold record and its type.
    void SetTargets(WeaponKit& kit);
    /// Forgets the hold record.
    void SetTargets(const Target& left, const Target& right, const Target& look);

    /// All three put the model back at its parent's origin, unturned.
    void ResetBodyPosition();
    void ResetPosition() { ResetBodyPosition(); }
    void ForceResetPosition() { ResetBodyPosition(); }
    /// Sets both hands' goals for this frame.
    void ApplyIK();

protected:
    void OnWake() override;

private:
    engine::Animator* FindAnimator() const;
    void OnIk();
    void LetGo();

    std::shared_ptr<WeaponHoldSettings> _settings = WeaponHoldSettings::Instance();
    HandGrip _leftHand, _rightHand;
    Target _lookTarget;
    engine::Ref<WeaponKit> _weaponKit;
    const WeaponHoldSettings::SettingsItem* _currentSettingsItem = nullptr;
    bool _weaponScaleApplied = false;
};
