#pragma once
#include "game/features/soldier/HandGrip.h"
#include "game/features/soldier/IIKSoldier.h"
#include "game/features/soldier/Smoothing.h"
#include "game/features/soldier/WeaponHoldSettings.h"

namespace engine {
class Animator;
}

/// Sits beside a battle soldier's Animator: turns his head to his aim, puts his hands on the weapon, and passes the
/// events of his clips on to him.
class IKController : public engine::Component {
public:
    using Item = ::WeaponHoldSettings::SettingsItem;
    using Target = engine::Ref<engine::SceneObject>;

    const std::shared_ptr<::WeaponHoldSettings>& WeaponHoldSettings() const { return _settings; }
    /// The hold record of the held weapon; none if it has none.
    const Item* SettingsItem() const { return _settingsItem; }
    void SetSettingsItem(const Item* item) { _settingsItem = item; }

    void AssignSoldierController(IIKSoldier& soldier) { _soldier = &soldier; }
    /// Also takes the weapon that the soldier holds now.
    void SetTargets(const Target& left, const Target& right, const Target& look, const Target& horn);
    /// Names the points that the left hand can change to: "Horn", "Shutter", and "Default" for its present target.
    void SetExtraPoints(const Target& horn, const Target& shutter);
    /// Changes the left hand to an extra point, in Vantorra only.
    void SetTarget(const std::string& name);

    /// Call it when the soldier stops: the next step of either foot then makes a sound.
    void Stop() { _stat = LastStep::Stopped; }
    /// The events of the clips. A step that repeats the previous foot is ignored.
    void LeftStep() { Step(LastStep::Left); }
    void RightStep() { Step(LastStep::Right); }
    void Recharging();
    void SetActiveHorn(int state);
    void ReleaseWeapon();

protected:
    void OnWake() override;

private:
    enum class LastStep { Right, Left, Stopped };
    void Step(LastStep foot);
    void OnIk();
    void Look();
    void TakeHoldSettings();
    void PlaceLeftHand();
    void PlaceRightHand();
    Target ExtraPoint(std::string_view name) const;

    LastStep _stat = LastStep::Stopped;
    std::shared_ptr<::WeaponHoldSettings> _settings;
    float _ikTargetUpdateRate = 60;
    float _lookAtSmoothTime = .03f;
    engine::Ref<IIKSoldier> _soldier;
    engine::Ref<engine::Animator> _animator;
    const Item* _settingsItem = nullptr;
    HandGrip _leftHand, _rightHand;
    Target _lookTarget, _horn;
    std::map<std::string, Target, std::less<>> _extraPoints;
    engine::Ref<WeaponKit> _weaponKit;
    SmoothVector3 _lookAtSmoother{{}, 0};
    glm::vec3 _targetLookAt{0};
    double _nextIKTargetUpdateTime = 0;
};
