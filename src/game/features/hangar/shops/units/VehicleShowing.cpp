#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/units/UnitParameterPanel.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/HangarSoldier.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/state/catalogue/units/HangarVehicle.h"

namespace {

constexpr double SWITCHING_SECONDS = 0.05;

bool IsOnStand(int unitId) {
    const engine::Ref<UserVehicle>& unit = Shop::VehicleInView;
    return unit && unit->Info().id == unitId && unit->HangarVehicle && unit->HangarVehicle->Owner().IsActive();
}

HangarSoldier* SoldierInView() {
    const engine::Ref<UserVehicle>& unit = Shop::VehicleInView;
    return unit && unit->HangarVehicle ? unit->HangarVehicle->Owner().Get<HangarSoldier>() : nullptr;
}

void DestroySoldiersOffTheStand() {
    for (HangarSoldier* soldier : engine::Scenes::Current().FindAll<HangarSoldier>()) {
        const engine::SceneObject* parent = soldier->Owner().Parent();
        if (parent == HangarSoldier::Root()) continue;
        engine::LogError("[VehicleShop] Удалён клон солдата вне контейнера Soldiers: {}, parent: {}", soldier->Name(),
                         parent->Name());
        soldier->Owner().Destroy();
    }
}

}  // namespace

void VehicleShop::ShowVehicle(int unitId, bool showPrice, bool playSound) {
    SoldierModelRecovery::CleanUpSoldierClones();
    DestroySoldiersOffTheStand();
    if (unitId == 0) return void(CheckStand());
    if (!FindCell(unitId)) return engine::LogError("Техника с ID {0} не найдена в Selectors", unitId);
    _switchSoldierCts.Cancel();
    _isSwitching = !IsOnStand(unitId);
    if (_isSwitching) ShowVehicleAsync(unitId, playSound, _switchSoldierCts.Token());
    else ShowFigures(showPrice);
}

/// Does nothing once the player has left the page, since the other shops use the same bars and the same box.
void VehicleShop::ShowFigures(bool showPrice) {
    if (!Owner().IsActiveInScene()) return;
    if (!UnitParameterPanel::FillParameters() && showPrice) MenuController::ShowVehiclePrice();
}

engine::Flow VehicleShop::ShowVehicleAsync(int unitId, bool playSound, engine::CancelToken token) {
    if (playSound) Play(Sound::SoldierSelect);
    Shop::VehicleInView = Shop::TryGetVehicle(unitId);
    co_await engine::Seconds(SWITCHING_SECONDS);
    ClearStand();
    ActivateModelInView();
    if (SoldierInView()) co_await _soldierWeapon->WaitForWeaponReadyAsync(SoldierInView(), token);
    _isSwitching = false;
    ShowFigures(true);
    CheckStand();
}

engine::Flow VehicleShop::CheckStand() { co_await _modelRecovery->CheckForClonesInSceneAndRecover(); }

/// On a device with little memory this hides the current weapon, so a soldier who stays on the stand is armed again.
engine::Flow VehicleShop::UnloadWeapons() {
    const bool wasArmed = SoldierInView() && SoldierInView()->HoldsWeapon();
    co_await HangarWeaponsHolder::Instance->UnloadWeaponsIfNeededAsync();
    if (wasArmed && !SoldierInView()->HoldsWeapon())
        Shop::VehicleInView->TryOnDecal(Shop::VehicleInView->Upgrades().DecalId());
}

void VehicleShop::ForcedShowVehicle(int unitId) {
    if (unitId == 0 || IsOnStand(unitId)) return;
    ClearStand();
    UserVehicle* unit = Shop::TryGetVehicle(unitId);
    if (!unit) return;
    Shop::VehicleInView = unit;
    ActivateModelInView();
}

void VehicleShop::DeactivateAllHangarVehicles() {
    for (const auto& [id, cell] : Selectors())
        if (const auto& model = cell->UserVehicle()->HangarVehicle) model->Owner().SetActive(false);
}

void VehicleShop::ClearStand() {
    HangarWeaponsHolder::Instance->DeactivateWeapon();
    DeactivateAllHangarVehicles();
}

/// Also hides a model that has no cell any more.
void VehicleShop::ActivateModelInView() {
    if (!Shop::VehicleInView || !Shop::VehicleInView->HangarVehicle) return;
    engine::SceneObject& model = Shop::VehicleInView->HangarVehicle->Owner();
    for (HangarVehicle* other : model.Parent()->GetAllBelow<HangarVehicle>())
        if (&other->Owner() != &model) other->Owner().SetActive(false);
    model.SetActive(true);
}

void VehicleShop::RememberWeapon() {
    if (!Shop::CurrentVehicle || !CurrentSoldierWeapon::IsGuarded()) return;
    *_lastWeaponId = Shop::CurrentVehicle->Upgrades().DecalId();
    engine::LogInfo("[VehicleShop] Сохраняю состояние оружия: {0}", LastWeaponId());
    SoldierModelRecovery::CleanUpSoldierClones();
}
