#include "game/features/hangar/shops/pools/VehiclePool.h"

#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/config/GameData.h"

COMPONENT(VehiclePool);

namespace {
const auto& Vehicles() { return HangarVehiclesHolder::Instance->HangarVehicles(); }

VehiclePool::ItemList EntriesByPosition() {
    VehiclePool::ItemList items;
    for (const engine::Ref<HangarVehicle>& vehicle : Vehicles())
        if (vehicle->Info()->isLoadedFromServer) items.push_back(vehicle->Info());
    std::ranges::stable_sort(items, {}, &VehicleInfo::position);
    return items;
}
}  // namespace

VehiclePool::ItemList VehiclePool::GetItems() {
    HelpTools::ImportComponentsVehicleInfo(Vehicles(), _gameData->vehiclesDataStorage, "tanks");
    return EntriesByPosition();
}

engine::Task<VehiclePool::ItemList> VehiclePool::GetItems_Async() {
    co_await HelpTools::ImportComponentsVehicleInfo_Async(Vehicles(), _gameData->vehiclesDataStorage, "tanks");
    co_return EntriesByPosition();
}
