#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/units/UnitParameterPanel.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "platform/Build.h"

namespace {

constexpr double EMPTY_STAND_SECONDS = 0.05;

bool IsOnStand(int unitId) {
    const engine::Ref<UserVehicle>& unit = Shop::VehicleInView;
    return unit && unit->Info().id == unitId && unit->HangarVehicle && unit->HangarVehicle->Owner().IsActive();
}

}  // namespace

void VehicleShop::ShowVehicle(int unitId, bool showPrice, bool playSound) {
    if (unitId == 0) return;
    if (!FindCell(unitId)) return engine::LogError("Техника с ID {0} не найдена в Selectors", unitId);
    _switchSoldierCts.Cancel();
    _isSwitching = !IsOnStand(unitId);
    if (_isSwitching) ShowVehicleAsync(unitId, playSound, _switchSoldierCts.Token());
    else if (!UnitParameterPanel::FillParameters() && showPrice) MenuController::ShowVehiclePrice();
}

engine::Flow VehicleShop::ShowVehicleAsync(int unitId, bool playSound, engine::CancelToken) {
    if (playSound) Play(Sound::SoldierSelect);
    Shop::VehicleInView = Shop::TryGetVehicle(unitId);
    ClearStand();
    co_await engine::Seconds(EMPTY_STAND_SECONDS);
    ActivateModelInView();
    _isSwitching = false;
    if (!UnitParameterPanel::FillParameters()) MenuController::ShowVehiclePrice();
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

void VehicleShop::ClearStand() { DeactivateAllHangarVehicles(); }

/// Also hides a model that has no cell any more.
void VehicleShop::ActivateModelInView() {
    if (!Shop::VehicleInView || !Shop::VehicleInView->HangarVehicle) return;
    engine::SceneObject& model = Shop::VehicleInView->HangarVehicle->Owner();
    for (HangarVehicle* other : model.Parent()->GetAllBelow<HangarVehicle>())
        if (&other->Owner() != &model) other->Owner().SetActive(false);
    model.SetActive(true);
}

void VehicleShop::RememberWeapon() {
    if (!Shop::CurrentVehicle || !*HangarState::FirstEnter || platform::Build().target != platform::Target::IOS) return;
    *_lastWeaponId = Shop::CurrentVehicle->Upgrades().DecalId();
    engine::LogInfo("[VehicleShop] Сохраняю состояние оружия: {0}", LastWeaponId());
}
