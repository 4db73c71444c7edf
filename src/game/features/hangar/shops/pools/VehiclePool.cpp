#include "game/features/hangar/shops/pools/VehiclePool.h"

#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/config/GameData.h"

COMPONENT(VehiclePool);

VehiclePool::ItemList VehiclePool::GetItems() {
    const auto& vehicles = HangarVehiclesHolder::Instance->HangarVehicles();
    HelpTools::ImportComponentsVehicleInfo(vehicles, _gameData->vehiclesDataStorage, "tanks");
    ItemList items;
    for (const engine::Ref<HangarVehicle>& vehicle : vehicles) items.push_back(vehicle->Info());
    std::ranges::stable_sort(items, {}, &VehicleInfo::position);
    return items;
}
