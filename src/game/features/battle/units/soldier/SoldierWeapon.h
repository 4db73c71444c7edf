#pragma once

#include "game/features/battle/units/soldier/SoldierPart.h"
#include "game/features/soldier/IIKSoldier.h"
#include "game/features/soldier/IWeaponBearer.h"

class IKController;

/// The weapon's model in a soldier's hands: where it is held, and where it points.
class SoldierWeapon : public SoldierPart, public IIKSoldier, public IWeaponBearer {
public:
    IKController& IkController() const { return *_ikController; }
    engine::SceneObject* CannonEnd() const { return _cannonEnd.Get(); }

    /// All of these do nothing while he is unarmed.
    void LookAt(const glm::vec3& point);
    /// Call it in each frame: the weapon glides aside while he strafes, and returns at once.
    void ShiftAside(bool isStrafing);
    void OnAimingStatusChange(bool isAiming);
    void ResetGunPosition();

    void OnUnitCreated() override;
    void OnRespawned(bool isFirstTime) override;

    glm::vec3 CamSightPoint() const override { return _soldier->CamSightPoint(); }
    bool IsAiming() const override { return _soldier->IsAiming(); }
    WeaponKit* HeldWeaponKit() const override;
    void StepSound() override;
    void PlayReloadSound(bool isStart) override;
    void ReleaseWeapon() override;

    int WeaponId() const override;
    engine::SceneObject* WeaponHolderInHand() const override { return Owner().Below("weaponHolderInHand"); }
    void GetWeaponParams(WeaponKit& kit, engine::SceneObject* leftHandTarget, engine::SceneObject* rightHandTarget,
                         engine::SceneObject* lookTarget, engine::SceneObject* cannonEnd) override;
    void SetIsAiming(bool isAiming) override { _soldier->SetIsAiming(isAiming); }

protected:
    void OnWake() override;

private:
    engine::Ref<SoldierController> _soldier;  // the weapon's model needs it before he has joined a battle
    engine::Ref<IKController> _ikController;
    engine::Ref<engine::SceneObject> _holder, _cannonEnd;
    engine::Ref<WeaponKit> _weaponKit;
    glm::vec3 _defaultWeaponPos{0};
    float _shiftProgress = 0;
};
