#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"

#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarSoldier.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "platform/Build.h"

using namespace engine;

namespace {
constexpr int MOST_POLLS = 50;
constexpr int READY_PATIENCE_MS = 2000, READY_STEP_MS = 5, LONGEST_READY_STEP_MS = 50;

HangarVehicle* CurrentModel() { return Shop::CurrentVehicle ? Shop::CurrentVehicle->HangarVehicle.Get() : nullptr; }

HangarSoldier* CurrentSoldier() { return CurrentModel() ? CurrentModel()->Owner().Get<HangarSoldier>() : nullptr; }

int InstalledWeaponId() { return Shop::CurrentVehicle->Upgrades().DecalId(); }

/// Whether the current weapon is shown by itself in the weapon shop, and not in the soldier's hands.
bool LiesInShop() {
    const WeaponKit* weapon = HangarWeaponsHolder::Instance->CurrentWeapon();
    return weapon && weapon->IsInShop();
}

bool AreWeaponsReady() { return HangarWeaponsHolder::Instance && HangarWeaponsHolder::Instance->IsReady(); }

void DestroyLateCopies() {
    for (HangarSoldier* soldier : Scenes::Current().FindAll<HangarSoldier>()) {
        if (!soldier->Name().contains("Clone")) continue;
        LogWarning("Stray copy removed (late): {}", soldier->Name());
        soldier->Owner().Destroy();
    }
}
}  // namespace

bool CurrentSoldierWeapon::IsGuarded() {
    return *HangarState::FirstEnter && platform::Build().target == platform::Target::IOS;
}

Task<> CurrentSoldierWeapon::InitializeCurrentSoldierWeaponAsync(CancelToken token) {
    LogInfo("[HangarController] InitializeCurrentSoldierWeaponAsync: First launch weapon init for iOS");
    try {
        co_await ShowAndArmCurrentUnit(token);
        LogInfo("[HangarController] First launch weapon initialization completed");
    } catch (const std::exception& failure) {
        LogError("[HangarController] First launch weapon init error: {}", failure.what());
    }
}

/// The shops are loaded by now: weapons or a model that are still missing will not come, and must not hold up the
/// hangar's start.
Task<> CurrentSoldierWeapon::ShowAndArmCurrentUnit(CancelToken token) {
    SoldierModelRecovery::CleanUpAllSoldierClones();
    if (!AreWeaponsReady()) ThrowMissing("the weapons");
    if (!CurrentModel()) ThrowMissing("the current unit's model");
    if (!CurrentModel()->Owner().IsActiveInScene()) {
        SoldierModelRecovery::DeactivateAllSoldiers();
        CurrentModel()->Owner().SetActive(true);
    }
    co_await Seconds(.1);
    co_await _modelRecovery->CheckForClonesAndRecover(token);
    LogInfo("[HangarController] Initializing weapon {0} for first launch", InstalledWeaponId());
    co_await ArmCurrentUnit(InstalledWeaponId(), token);
    co_await _modelRecovery->CheckForClonesAndRecover(token);
}

/// A hidden soldier is not armed, since the player has selected another one meanwhile, who holds the weapon.
Task<> CurrentSoldierWeapon::ArmCurrentUnit(int weaponId, CancelToken token) {
    HangarVehicle* model = CurrentModel();
    if (!model || !model->Owner().IsActive()) co_return;
    if (model->Owner().Get<HangarVehiclesSwitcher>()->IsGeometryLoaded())
        HangarWeaponsHolder::Instance->SetActiveWeaponById(weaponId, *model);
    if (CurrentSoldier()) co_await WaitForWeaponFullyLoaded(CurrentSoldier(), token);
}

Flow CurrentSoldierWeapon::EnsureCurrentWeaponLoadedAsync(CancelToken token) {
    try {
        co_await Seconds(.1);
        co_await _modelRecovery->CheckForClonesInSceneAndRecover();
        SoldierModelRecovery::CleanUpSoldierClones();
        HangarSoldier* soldier = CurrentSoldier();
        if (!soldier || soldier->HoldsWeapon() || !soldier->Owner().Get<HangarVehiclesSwitcher>()->IsGeometryLoaded())
            co_return;
        LogInfo("[VehicleShop] Оружие текущего солдата не загружено, перезагружаю...");
        HangarWeaponsHolder::Instance->SetActiveWeaponById(InstalledWeaponId(), *CurrentModel());
        co_await WaitForWeaponReadyAsync(soldier, token);
    } catch (const std::exception& failure) {
        LogError("[VehicleShop] EnsureCurrentWeaponLoadedAsync error: {}", failure.what());
    }
}

Flow CurrentSoldierWeapon::RestoreWeaponAfterShopExit(CancelToken token) {
    const int weaponId = VehicleShop::LastWeaponId();
    if (weaponId < 1) co_return;
    LogInfo("[HangarController] Restoring weapon {0} after shop exit", weaponId);
    try {
        SoldierModelRecovery::CleanUpAllSoldierClones();
        co_await Seconds(.2);
        co_await _modelRecovery->CheckForClonesAndRecover(token);
        co_await ArmCurrentUnit(weaponId, token);
        VehicleShop::ResetWeaponRestore();
    } catch (const std::exception& failure) {
        LogError("[HangarController] RestoreWeaponAfterShopExit error: {}", failure.what());
    }
}

Task<> CurrentSoldierWeapon::WaitForWeaponFullyLoaded(Ref<HangarSoldier> soldier, CancelToken) {
    for (int polls = 0; polls < MOST_POLLS; ++polls) {
        if (soldier->HoldsWeapon()) co_return LogInfo("[HangarController] Weapon fully loaded");
        if (!soldier->Owner().IsActive()) co_return;
        co_await Seconds(.1);
    }
    LogWarning("[HangarController] Weapon loading timeout");
}

Task<> CurrentSoldierWeapon::WaitForWeaponReadyAsync(Ref<HangarSoldier> soldier, CancelToken) {
    for (int waited = 0, step = 0; waited < READY_PATIENCE_MS; waited += step) {
        if (soldier->HoldsWeapon() || LiesInShop() || !soldier->Owner().IsActive()) co_return;
        DestroyLateCopies();
        step = std::min(step + READY_STEP_MS, LONGEST_READY_STEP_MS);
        co_await Seconds(step / 1000.);
    }
    LogError("[VehicleShop] Оружие не готово после ожидания! Возможен баг и клоны.");
    co_await _modelRecovery->CheckForClonesInSceneAndRecover();
}

Task<> CurrentSoldierWeapon::InitHangarAndGiveWeaponAsync(int weaponId) {
    const auto& switcher = HangarVehiclesSwitcher::Instance;
    co_await Until([] { return HangarState::Current && HangarState::Current->IsInitialized(); });
    co_await Until(
        [&] { return switcher && switcher->HangarVehicle() && switcher->IsGeometryLoaded() && AreWeaponsReady(); });
    HangarWeaponsHolder::Instance->SetActiveWeaponById(weaponId, *switcher->HangarVehicle());
}
