#include "game/features/hangar/shops/Shop.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/prices/ShopPrices.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Crews;
using Novaru::Core::Prices::Common::Price;
using Novaru::Global::Messages::ShopInfoLoadedFromServerMessage;
using Novaru::SubCore::Crews::UserCrew;

COMPONENT(Shop);

void Shop::OnWake() {
    Instance = this;
    IShopSelection::Current = this;
    _messageBrokerGlobal->Receive<ShopInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&Shop::ShopInfoLoadedFromServerMessageHandler>(this));
}

int Shop::CurrentVehicleId() { return CurrentVehicle ? CurrentVehicle->Info().id : 0; }

int Shop::VehicleInViewId() { return VehicleInView ? VehicleInView->Info().id : 0; }

UserVehicle* Shop::TryGetVehicle(int unitId) {
    const VehicleShopItemCell* cell = VehicleShop::FindCell(unitId);
    return cell ? cell->UserVehicle() : nullptr;
}

UserVehicle* Shop::GetVehicle(int unitId) {
    engine::LogInfo("Searching ID : {0}", unitId);
    UserVehicle* unit = TryGetVehicle(unitId);
    if (!unit) engine::LogInfo("ID not found : {0}", unitId);
    return unit;
}

std::optional<Price> Shop::PriceOf(const VehicleInfo& unit) {
    const engine::Json price = ShopPrices::OfUnit(Instance->_gameData->vehiclesDataStorage, unit.id);
    if (price.IsNull()) return {};
    return Price::FromDictionary(price);
}

std::optional<UserCrew> Shop::GetCrew(int crewId) {
    const auto info = CrewsExtensions::FindInfo(crewId);
    if (!info) return {};
    const auto record = CrewsManager::Instance->Profile().TryGetUpgrade(CrewsExtensions::GetCrewKey(info.get()));
    if (!record || CrewsExtensions::IsServiceTimeOver(*record)) return {};
    return UserCrew{crewId, *record, info};
}

std::optional<UserCrew> Shop::GetInstalledCrew() const {
    return CrewsManager::IsActive() ? GetCrew(CrewsManager::Instance->Profile().InstalledCrewID()) : std::nullopt;
}

void Shop::ShopInfoLoadedFromServerMessageHandler() {
    engine::LogInfo("[Shop] ShopInfoLoadedFromServerMessageHandler called for Shop");
    if (!VehicleShop::Instance || _gameData->vehiclesDataStorage.IsNull()) return;
    if (VehicleShop::Instance->IsInShop()) {
        CurrentVehicle = TryGetVehicle(_profileInfo->CurrentVehicle());
        for (const auto& [id, cell] : VehicleShop::Selectors()) cell->FollowProfile();
        MenuController::ShowVehiclePrice();
    } else {
        VehicleShop::Instance->ForcedFillPanel();
    }
    MenuController::ShowUserInfo();
}
