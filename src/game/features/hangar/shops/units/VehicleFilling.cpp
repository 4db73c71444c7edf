#include "engine/text/Format.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/features/hangar/lobby/HangarCrashPrevention.h"
#include "game/features/hangar/shops/ShopManager.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Device.h"

using engine::LogError, engine::LogInfo, engine::LogWarning;

namespace {

constexpr int MOST_TRIES = 50, TRIES_PER_WARNING = 10;
constexpr double SECONDS_PER_TRY = 0.1;

bool IsLowEndDevice() {
    const int memory = platform::Device().memoryMB, frequency = platform::Device().processorFrequency;
    return (memory >= 1 && memory <= 3072) || (frequency > 500 && frequency <= 1500);
}

/// Gives frames back after the cell of this index; the slowest processor gets the most.
engine::Task<> RestAfterCell(std::size_t index) {
    const bool isSlowest = platform::Device().processorType.contains("SC9863");
    if (isSlowest || index % 3 == 0) co_await engine::NextFrame();
    if (!isSlowest || index % 5 != 0) co_return;
    UnloadUnusedAssets();
    co_await engine::Frames(3);
}

engine::Task<bool> WaitForShop() {
    for (int tries = 1; !VehicleShop::Instance && tries <= MOST_TRIES; ++tries) {
        co_await engine::Seconds(SECONDS_PER_TRY);
        if (tries % TRIES_PER_WARNING == 0) LogWarning("[VehicleShop] Ожидание Instance... попытка {0}", tries);
    }
    co_return bool(VehicleShop::Instance);
}

}  // namespace

engine::Task<> VehicleShop::ForcedFillPanel_Async(engine::CancelToken) {
    LogInfo("[VehicleShop] ForcedFillPanel_Async START");
    const auto watchdog = HangarCrashPrevention::Instance;
    if (watchdog) watchdog->StartOperation(HangarCrashPrevention::UNIT_SHOP_FILL);
    const engine::Finally endOperation([watchdog] {
        if (watchdog) watchdog->EndOperation(HangarCrashPrevention::UNIT_SHOP_FILL);
    });
    if (!co_await WaitForShop())
        co_return LogError("[VehicleShop] ForcedFillPanel_Async: Instance не был создан после 5 секунд ожидания!");
    if (!co_await WaitForRequiredComponents())
        co_return LogError("[VehicleShop] ForcedFillPanel_Async: Не удалось дождаться инициализации компонентов!");

    try {
        Instance->_loadingCts.Cancel();
        const ItemList catalogue = Instance->ShopItems();
        if (catalogue.empty()) co_return LogError("[VehicleShop] ForcedFillPanel_Async: shopItems пуст или null!");
        const ItemList units = Instance->VisibleUnits();
        LogInfo("[VehicleShop] ForcedFillPanel_Async: Отфильтровано {0} из {1} элементов", units.size(),
                catalogue.size());
        if (units.empty())
            co_return LogWarning("[VehicleShop] ForcedFillPanel_Async: Нет элементов для обработки после фильтрации!");
        co_await Instance->BuildCells(units, Instance->_loadingCts.Token());
    } catch (const engine::Cancelled&) {
        LogWarning("[VehicleShop] ForcedFillPanel_Async отменён");
    } catch (const std::exception& failure) {
        LogError("[VehicleShop] ForcedFillPanel_Async ошибка: {}", failure.what());
    }
    UnloadUnusedAssets();
    co_await HangarWeaponsHolder::Instance->LoadWeaponsIfNeededAsync();
}

engine::Task<bool> VehicleShop::WaitForRequiredComponents() {
    for (int tries = 0; tries < MOST_TRIES; ++tries) {
        std::vector<std::string_view> missing;
        if (!VehiclePool::Instance) missing.emplace_back("VehiclePool.Instance");
        if (!ProfileInfo::Instance) missing.emplace_back("ProfileInfo.Instance");
        if (!HangarVehiclesHolder::Instance) missing.emplace_back("HangarVehiclesHolder.Instance");
        if (!ShopManager::Instance) missing.emplace_back("ShopManager.Instance");
        if (!Instance) missing.emplace_back("VehicleShop.Instance");
        if (missing.empty()) {
            LogInfo("[VehicleShop] Все компоненты готовы");
            co_return true;
        }
        if (tries % TRIES_PER_WARNING == 0)
            LogWarning("[VehicleShop] Ожидание компонентов: {}", engine::Join(missing, ", "));
        co_await engine::Seconds(SECONDS_PER_TRY);
    }
    co_return false;
}

engine::Task<> VehicleShop::BuildCells(ItemList units, engine::CancelToken) {
    ClearStand();
    ClearCells();
    const bool isLowEnd = IsLowEndDevice();
    LogInfo("[VehicleShop] ForcedFillPanel_Async: Устройство определено как {}", isLowEnd ? "слабое" : "мощное");
    for (std::size_t index = 0; index < units.size(); ++index) {
        EnterCell(units[index]);
        if (isLowEnd) co_await RestAfterCell(index);
    }
    if (Selectors().empty()) co_return LogError("[VehicleShop] ForcedFillPanel_Async: Selectors пуст после обработки!");
    FinalizeShopSetupSafe();
    LogInfo("[VehicleShop] ForcedFillPanel_Async завершён успешно. Обработано {0} элементов", Selectors().size());
}

void VehicleShop::ForcedFillPanel() {
    LogInfo("[VehicleShop] ForcedFillPanel called - сначала чищу клоны");
    SoldierModelRecovery::CleanupAllSoldierClones();
    _loadingCts.Cancel();
    const int inViewId = Shop::VehicleInViewId();
    ClearCells();
    for (const Item& unit : VisibleUnits()) EnterCell(unit);
    Shop::VehicleInView = Shop::TryGetVehicle(inViewId);  // the model on the stand stays
    FinalizeShopSetupSafe();
}

/// The units that get a cell: those with a model, and of the hidden ones only the player's.
ShopPage::ItemList VehicleShop::VisibleUnits() const {
    ItemList units = ShopItems();
    LogDuplicateIds(units);
    std::erase_if(units, [this](const Item& unit) {
        return (unit->IsHidden() && !_profileInfo->vehicleUpgrades.contains(unit->Id())) ||
               !HangarVehiclesHolder::Instance->GetByIdOrDefault(unit->Id());
    });
    return units;
}

/// A unit whose cell cannot be made is logged and left out.
void VehicleShop::EnterCell(const Item& unit) {
    if (Selectors().contains(unit->Id())) return LogWarning("[VehicleShop] Дубликат ID={0} в Selectors!", unit->Id());
    try {
        Selectors().Set(unit->Id(), &MakeCell(unit));
    } catch (const std::exception& failure) {
        LogError("[VehicleShop] Ошибка в Set для элемента ID={0}: {1}", unit->Id(), failure.what());
    }
}

void VehicleShop::FinalizeShopSetupSafe() {
    const int unitId = _profileInfo->CurrentVehicle();
    Shop::CurrentVehicle = Shop::TryGetVehicle(unitId);
    if (Shop::CurrentVehicle) return ForcedShowVehicle(unitId);
    ClearStand();
    LogWarning("[VehicleShop] Текущий транспорт ID={0} не найден в Selectors", unitId);
}
