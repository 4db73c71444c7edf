/*
 * Destroys stray copies below the soldiers' root, and switches a soldier back on where none is
 * active. One finder looks at direct children and one at any depth; except in CleanUpSoldierClones
 * their lists go to DestroyCopies, whose count decides whether a recovery follows. The delayed
 * checks give a soldier time to appear by itself and look up the unit only after the wait.
 * CheckForClonesAndRecover then falls back on Shop::CurrentVehicle, SmartRecoverIfNoActiveSoldier
 * on Shop::VehicleInView.
 */
#include "game/features/hangar/showcase/SoldierModelRecovery.h"

#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarSoldier.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/UserVehicle.h"

using namespace engine;

namespace {
using Objects = std::vector<Ref<SceneObject>>;

bool IsCopy(const SceneObject& object) { return object.Name().contains("(Clone)"); }

// Gathers the copies before any is destroyed, since destroying a child changes the list being
// walked. Copies deeper than the root's own children are not found here.
Objects CopiesOnStand() {
    Objects copies;
    if (const SceneObject* root = HangarSoldier::Root())
        for (SceneObject* child : root->Children())
            if (IsCopy(*child)) copies.emplace_back(child);
    return copies;
}

Objects CopiesAtAnyDepth() {
    Objects copies;
    if (const SceneObject* root = HangarSoldier::Root())
        root->ForEachBelow([&](SceneObject& each) {
            // The root is passed over even if its own name marks it as a copy, as destroying it
            // would take the whole stand along.
            if (&each != root && IsCopy(each)) copies.emplace_back(&each);
        });
    return copies;
}

/// Returns how many there were.
int DestroyCopies(const Objects& copies, std::string_view warning) {
    for (const Ref<SceneObject>& copy : copies) {
        // A copy inside another one goes with it, and its reference is then empty. The returned
        // count still includes it: one copy nested in another gives 2.
        if (!copy) continue;
        LogWarning("{}{}", warning, copy->Name());
        copy->DestroyNow();
    }
    return int(copies.size());
}

bool IsAnySoldierActive() {
    return std::ranges::any_of(HangarSoldier::All(), [](auto* soldier) { return soldier->Owner().IsActive(); });
}

SceneObject* ModelOf(const UserVehicle* unit) {
    return unit && unit->HangarVehicle ? &unit->HangarVehicle->Owner() : nullptr;
}
}  // namespace

// ---- the hangar's checks

void SoldierModelRecovery::CleanUpAllSoldierClones() {
    DestroyCopies(CopiesOnStand(), "[HangarController] Destroying clone: ");
}

void SoldierModelRecovery::DeactivateAllSoldiers() {
    // The loop walks a duplicate of the child list, so a change to the children during SetActive
    // cannot upset it.
    if (const SceneObject* root = HangarSoldier::Root())
        for (SceneObject* child : std::vector(root->Children())) child->SetActive(false);
}

Task<> SoldierModelRecovery::CheckForClonesAndRecover(CancelToken) {
    if (DestroyCopies(CopiesOnStand(), "[HangarController] Found and destroying clone: ") == 0) co_return;
    co_await Seconds(.1);
    // Read after the pause, so that a unit chosen meanwhile is the one shown.
    SceneObject* model = ModelOf(Shop::CurrentVehicle.Get());
    if (!model || IsAnySoldierActive()) co_return;
    LogWarning("[HangarController] No active soldiers, reactivating current");
    model->SetActive(true);
}

void SoldierModelRecovery::EnsureSoldierActiveById(int unitId) {
    const std::vector<HangarSoldier*> soldiers = HangarSoldier::All();
    // The separator after the id matters: 1 finds a name that starts with "1_Soldier_", but not
    // one with "12_Soldier_".
    const std::string prefix = fmt::format("{}_Soldier_", unitId);
    const auto found = std::ranges::find_if(soldiers, [&](auto* each) { return each->Name().starts_with(prefix); });
    if (found == soldiers.end() || (*found)->Owner().IsActive()) return;
    (*found)->Owner().SetActive(true);
    LogWarning("[PackPurchase] Не было активного солдата с id {0}, включил вручную: {1}", unitId, (*found)->Name());
}

std::vector<int> SoldierModelRecovery::GetSoldierIdsFromPack(const std::string& packId) {
    LogWarning("[PackPurchase] The soldiers of the pack {} are not known", packId);
    return {};
}

Flow SoldierModelRecovery::HandlePackPurchase(std::vector<int> unitIds) {
    LogInfo("[PackPurchase] Старт: удаляю все клоны");
    CleanUpAllSoldierClones();
    // The order matters: cancelling reaches the loop of an earlier purchase through its token, and
    // only then does this purchase take its own.
    _packLoadCts.Cancel();
    const CancelToken newerPurchase = _packLoadCts.Token();
    for (int unitId : unitIds) {
        co_await HangarVehiclesHolder::Instance->TryInitHangarVehicleSwitcher_Async(unitId);
        // A cancelled purchase goes on loading its remaining units, but no longer switches them
        // on.
        if (!newerPurchase.IsCancelled()) EnsureSoldierActiveById(unitId);
        else LogWarning("[PackPurchase] Загрузка солдата {0} отменена из-за новой покупки пака", unitId);
    }
}

// ---- the unit shop's checks

void SoldierModelRecovery::CleanUpSoldierClones() {
    if (!HangarSoldier::Root()) return;
    for (const Ref<SceneObject>& copy : CopiesOnStand()) {
        // Inactive copies are left alone here; CleanupAllSoldierClones takes those too.
        if (!copy->IsActiveInScene()) continue;
        LogWarning("Stray copy removed (first pass): {}", copy->Name());
        copy->Destroy();
    }
    const SceneObject* inView = ModelOf(Shop::VehicleInView.Get());
    LogInfo("Я БЫЛ {}", inView ? inView->Name() : "VehicleShopWindow");
    for (const HangarSoldier* soldier : HangarSoldier::All())
        if (soldier->Owner().IsActive()) LogInfo("И Я ЕСТЬ НА СЦЕНЕ {}", soldier->Name());
    if (!IsAnySoldierActive()) LogWarning("На сцене нет активных солдат после удаления клонов!");
}

void SoldierModelRecovery::CleanupAllSoldierClones() {
    if (const int count = DestroyCopies(CopiesOnStand(), "[VehicleShop] Удаляю клон перед инициализацией: "))
        LogInfo("[VehicleShop] Удалил {0} клонов перед инициализацией", count);
}

Task<> SoldierModelRecovery::CheckForClonesInSceneAndRecover() {
    if (DestroyCopies(CopiesAtAnyDepth(), "Stray copy removed (second pass): ") > 0)
        co_await SmartRecoverIfNoActiveSoldier();
}

Task<> SoldierModelRecovery::SmartRecoverIfNoActiveSoldier() {
    static constexpr std::array WAITS{.03, .05, .1};
    // The waits add up: the checks fall at 30, 80 and 180 ms, and the first to find an active
    // soldier ends the method.
    for (double seconds : WAITS) {
        co_await Seconds(seconds);
        if (IsAnySoldierActive()) co_return;
    }
    SceneObject* model = ModelOf(Shop::VehicleInView.Get());
    if (!model) co_return;
    model->SetActive(true);
    LogWarning("Я {} МЕНЯ УБИЛИ НО Я ВЫЖИЛ (точечно восстановлен)!", model->Name());
}

void SoldierModelRecovery::EnsureAtLeastOneSoldierActive() {
    if (!HangarSoldier::Root() || IsAnySoldierActive()) return;
    const auto& cells = VehicleShop::Selectors();
    // The first shop cell decides, and the list of soldiers is used only if it yields no unit. A
    // unit without a model ends the method with nothing shown.
    const UserVehicle* first = cells.empty() ? nullptr : Shop::TryGetVehicle(cells.begin()->first);
    if (!first && HangarSoldier::All().empty())
        return LogError("[VehicleShop] Не найдено ни одного солдата для активации!");
    SceneObject* model = first ? ModelOf(first) : &HangarSoldier::All().front()->Owner();
    if (!model) return;
    model->SetActive(true);
    LogWarning("[VehicleShop] Не было активных солдат, аварийно активировал первого из {}: {}",
               first ? "Selectors" : "списка", model->Name());
    LogWarning("Я {} МЕНЯ УБИЛИ НО Я ВЫЖИЛ !", model->Name());
}
