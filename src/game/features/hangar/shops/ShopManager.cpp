#include "game/features/hangar/shops/ShopManager.h"

#include "game/common/logging/Log.h"
#include "game/features/hangar/shops/VehiclePool.h"
#include "game/features/hangar/showcase/UnitStand.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/TankModuleInfos.h"
#include "game/state/config/GameData.h"

COMPONENT(ShopManager);

engine::Task<> ShopManager::Load_Async(engine::CancelToken) {
    if (_gameData->vehiclesDataStorage.IsNull()) {
        Novaru::Core::Analysis::Log::Error("GameData.vehiclesDataStorage == null");
        co_return;
    }
    HelpTools::ImportComponentsModuleInfos(*TankModuleInfos::Instance, _gameData->vehiclesDataStorage, "modules");
    VehiclePool::Instance->Items();
    if (UnitStand::Instance) UnitStand::Instance->ShowCurrentUnit();
}
