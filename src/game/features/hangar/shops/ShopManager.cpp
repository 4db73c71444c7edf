#include "game/features/hangar/shops/ShopManager.h"
#include "game/features/hangar/bank/vip/VipManager.h"

#include "game/common/logging/Log.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/TankModuleInfos.h"
#include "game/state/config/GameData.h"

COMPONENT(ShopManager);

namespace {
constexpr double WEAPONS_PATIENCE = 10;  // seconds; without their bundle the weapons are never ready
}

engine::Task<> ShopManager::Load_Async(engine::CancelToken token) {
    if (_gameData->vehiclesDataStorage.IsNull()) {
        Novaru::Core::Analysis::Log::Error("GameData.vehiclesDataStorage == null");
        co_return;
    }
    try {
        HelpTools::ImportComponentsModuleInfos(*TankModuleInfos::Instance, _gameData->vehiclesDataStorage, "modules");
    } catch (const std::exception& failure) {  // only the armory is without prices then
        Novaru::Core::Analysis::Log::Error(fmt::format("The modules' catalogue cannot be read: {}", failure.what()));
    }
    co_await VehicleShop::ForcedFillPanel_Async(token);
    co_await PatternPool::Instance->Items_Async();
    if (PatternShop::Instance) co_await PatternShop::Instance->ForcedFillPanel_Async();
    co_await engine::AnyOf(engine::Until([] { return HangarWeaponsHolder::Instance->IsReady(); }),
                           engine::Seconds(WEAPONS_PATIENCE));
    co_await DecalPool::Instance->Items_Async();
    if (DecalShop::Instance) co_await DecalShop::Instance->ForcedFillPanel_Async();
    if (ModuleShop::Instance) ModuleShop::Instance->CheckIfModuleUpgradePossible();
    ShopPage::CheckRecentlyUnblockedItems();
    if (VipManager::Instance) VipManager::Instance->CheckVehicleSelectors();
}
