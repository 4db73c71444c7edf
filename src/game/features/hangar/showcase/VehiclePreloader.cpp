/*
 * Loads unit models before they are needed and keeps one hidden instance for each unit id. The
 * preload calls all end in QuickSwitchVehicle_Async, which checks the cache, loads by path and
 * stores the result. A failed load is not recorded, so a later call tries again.
 */
#include "game/features/hangar/showcase/VehiclePreloader.h"

#include "game/common/scene/ObjectExtensions.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/state/catalogue/units/HangarVehicle.h"

using namespace engine;

std::vector<int> VehiclePreloader::GetAvailableVehicleIds() {
    std::vector<int> ids;
    for (const auto& vehicle : HangarVehiclesHolder::Instance->HangarVehicles())
        ids.push_back(vehicle->IdFromObjectName());
    return ids;
}

std::string VehiclePreloader::GetVehicleNameById(int unitId) {
    const HangarVehicle* vehicle = HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId);
    return vehicle ? vehicle->TechnicalName() : std::to_string(unitId);
}

bool VehiclePreloader::IsVehiclePreloaded(int unitId) const { return _vehiclePrefabCache.contains(unitId); }

Flow VehiclePreloader::PreloadHangarVehicleById_Async(int unitId) { co_await QuickSwitchVehicle_Async(unitId); }

void VehiclePreloader::PreloadNeighbour(int unitId, int step) {
    const std::vector<int> ids = GetAvailableVehicleIds();
    const auto found = std::ranges::find(ids, unitId);
    // The list does not wrap: with ids 4, 7 and 9, step -1 from 7 gives index 0, unit 4, while
    // step 1 from 9 gives 3 and stops. An unknown id needs its own test, since step -1 from the
    // end would land on the last unit.
    const auto neighbour = found - ids.begin() + step;
    if (found == ids.end() || neighbour < 0 || neighbour >= std::ssize(ids)) return;
    if (!IsVehiclePreloaded(ids[neighbour])) PreloadHangarVehicleById_Async(ids[neighbour]);
}

Task<bool> VehiclePreloader::QuickSwitchVehicle_Async(int unitId) {
    LogInfo("[Vehicle Loading] Quick switch to {0}...", unitId);
    if (IsVehiclePreloaded(unitId)) co_return true;
    const HangarVehicle* vehicle = HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId);
    // Without a hangar object the name is the id as text.
    const std::string name = vehicle ? vehicle->Name() : GetVehicleNameById(unitId);
    const Ref<SceneObject> instance = co_await LoadVehicleAsync(HangarVehiclesSwitcher::PathOf(name));
    if (!instance) co_return false;
    // The cache was checked before the wait, so two loads of one unit can overlap. The surplus
    // instance must go, as nothing would refer to it.
    if (!_vehiclePrefabCache.emplace(unitId, instance).second) instance->Destroy();  // another load came first
    co_return true;
}

Task<Ref<SceneObject>> VehiclePreloader::LoadVehicleAsync(std::string path) {
    const Template model = Template::Find(path);
    if (!model) co_return nullptr;
    const Ref<SceneObject> instance = co_await ObjectExtensions::InstantiateAsync(model);
    if (instance) instance->SetActive(false);
    co_return instance;
}

void VehiclePreloader::LogVehicleLoadingStats() const {
    // An entry outlives its instance, so the first number is lower than the second once instances
    // have been destroyed.
    const auto cached =
        std::ranges::count_if(_vehiclePrefabCache, [](const auto& entry) { return bool(entry.second); });
    LogInfo("[Vehicle Loading] Cached: {0}, Preloaded: {1}", cached, _vehiclePrefabCache.size());
}
