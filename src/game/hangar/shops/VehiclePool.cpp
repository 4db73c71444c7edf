/*
 * Builds the list of vehicles from those that stand in the hangar, after filling their infos from
 * the stored data.
 */
#include "game/hangar/shops/VehiclePool.h"

#include "game/config/GameData.h"
#include "game/hangar/showcase/HangarVehicle.h"
#include "game/hangar/showcase/HangarVehiclesHolder.h"
#include "game/units/CatalogueImport.h"

COMPONENT(VehiclePool);

VehiclePool::ItemList VehiclePool::GetItems() {
    const auto& vehicles = HangarVehiclesHolder::Instance->HangarVehicles();
    HelpTools::ImportComponentsVehicleInfo(vehicles, _gameData->vehiclesDataStorage, "tanks");
    ItemList items;
    for (const engine::Ref<HangarVehicle>& vehicle : vehicles) items.push_back(vehicle->Info());
    // Stable, so vehicles with equal positions keep the holder's order: positions 2, 1, 1 give the
    // second, the third, then the first.
    std::ranges::stable_sort(items, {}, &VehicleInfo::position);
    return items;
}
