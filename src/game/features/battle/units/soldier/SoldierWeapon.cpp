#include "game/features/battle/units/soldier/SoldierWeapon.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/soldier/IKController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/features/soldier/WeaponsSpawner.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;

COMPONENT(SoldierWeapon);

namespace {
constexpr glm::vec3 STRAFE_SHIFT{-.1f, 0, 0};
constexpr float SHIFT_PER_FRAME = .05f;
}  // namespace

void SoldierWeapon::OnWake() {
    _soldier = Owner().Get<SoldierController>();
    _ikController = Owner().GetBelow<IKController>(Inactive::Too);
    _ikController->AssignSoldierController(*this);
    _holder = Owner().Below("weaponHolder");
    _defaultWeaponPos = _holder->Position();
}

void SoldierWeapon::OnUnitCreated() { _holder->Get<WeaponsSpawner>()->AssignSoldierController(*this); }

int SoldierWeapon::WeaponId() const { return _soldier->Data().decalId; }

WeaponKit* SoldierWeapon::HeldWeaponKit() const { return _weaponKit.Get(); }

void SoldierWeapon::GetWeaponParams(WeaponKit& kit, SceneObject* leftHandTarget, SceneObject* rightHandTarget,
                                    SceneObject* lookTarget, SceneObject* cannonEnd) {
    _weaponKit = &kit;
    _cannonEnd = cannonEnd;
    _ikController->SetTargets(leftHandTarget, rightHandTarget, lookTarget, kit.HornObject());
    if (GameIdentity::IsGame(GameIdentity::Game::Vantorra)) _ikController->SetExtraPoints(kit.Horn(), kit.Shutter());
    kit.SetIsVisible(_soldier->IsVisible());
    _soldier->SetShotPrefabPath(kit.ShotPrefabPath());
    Pool::PoolManager::PreWarm(kit.ShotPrefabPath(), 1);
}

void SoldierWeapon::LookAt(const glm::vec3& point) {
    if (_weaponKit) _weaponKit->Owner().LookAt(point);
}

void SoldierWeapon::ShiftAside(bool isStrafing) {
    if (!_weaponKit) return;
    _shiftProgress = isStrafing ? Clamp01(_shiftProgress + SHIFT_PER_FRAME) : 0;
    _holder->SetPosition(_defaultWeaponPos + STRAFE_SHIFT * _shiftProgress);
}

void SoldierWeapon::OnAimingStatusChange(bool isAiming) {
    if (_weaponKit) _weaponKit->Aiming(isAiming);
}

void SoldierWeapon::ResetGunPosition() {
    if (_weaponKit) _weaponKit->ResetLocalPosition();
}

void SoldierWeapon::OnRespawned(bool isFirstTime) {
    ShiftAside(false);
    if (isFirstTime) return;
    _ikController->SetTarget("Default");
    _ikController->SetActiveHorn(1);
    ResetGunPosition();
}

void SoldierWeapon::PlayReloadSound(bool isStart) {
    if (_weaponKit) _weaponKit->PlayReloadSound(isStart);
}

void SoldierWeapon::ReleaseWeapon() {
    if (_weaponKit) _weaponKit->SetGravity(true);
    _soldier->SetIsAiming(false);
}

void SoldierWeapon::StepSound() {
    if (_soldier->IsAvailable() && _soldier->IsAlive() && !BattleController::IsBattleFinished())
        _soldier->Sounds().PlayStep();
}
