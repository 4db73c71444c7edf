/*
 * Loads the shop's data from the stored vehicle data: the modules first, then the vehicles, then
 * the unit on show. Without that data it logs an error and leaves everything as it was.
 */
#include "game/hangar/shops/ShopManager.h"

#include "game/common/logging/Log.h"
#include "game/config/GameData.h"
#include "game/hangar/shops/VehiclePool.h"
#include "game/hangar/showcase/UnitStand.h"
#include "game/units/CatalogueImport.h"
#include "game/units/TankModuleInfos.h"

COMPONENT(ShopManager);

engine::Task<> ShopManager::Load_Async(engine::CancelToken) {
    if (_gameData->vehiclesDataStorage.IsNull()) {
        Novaru::Core::Analysis::Log::Error("GameData.vehiclesDataStorage == null");
        co_return;
    }
    HelpTools::ImportComponentsModuleInfos(*TankModuleInfos::Instance, _gameData->vehiclesDataStorage, "modules");
    // The list itself is dropped here; the call is made for its effect.
    VehiclePool::Instance->Items();
    // The stand may be absent, unlike the module infos and the vehicle pool.
    if (UnitStand::Instance) UnitStand::Instance->ShowCurrentUnit();
}
