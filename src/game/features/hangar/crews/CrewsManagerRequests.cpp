#include "game/features/hangar/crews/CrewsManager.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Crews {

namespace {

constexpr const char* ROUTE_BUY = "/shop/crew/buy";
constexpr const char* ROUTE_INSTALL = "/shop/crew/install";
constexpr const char* ROUTE_LEVEL_UP = "/shop/crew/levelUp/buy";
constexpr const char* ROUTE_SPEEDUP = "/shop/crew/levelUp/speedup";
constexpr const char* FIELD_UNIT = "tankId";
constexpr const char* FIELD_CREW = "crewId";

Checkout::Order OrderFor(int unitId, int crewId, const char* route, std::optional<Prices::Common::Price> price = {}) {
    return {.path = route,
            .fields = {{FIELD_UNIT, CrewsManager::RequestsProxy::GetValidUnitId(unitId)}, {FIELD_CREW, crewId}},
            .price = price};
}

}  // namespace

int CrewsManager::RequestsProxy::GetValidUnitId(int unitId) {
    return unitId < 0 ? ProfileInfo::Instance->CurrentVehicle() : unitId;
}

Checkout::Order CrewsManager::RequestsProxy::Buy(int unitId, int crewId, const Price& price) const {
    return OrderFor(unitId, crewId, ROUTE_BUY, price);
}

Checkout::Order CrewsManager::RequestsProxy::Install(int unitId, int crewId) const {
    return OrderFor(unitId, crewId, ROUTE_INSTALL);
}

Checkout::Order CrewsManager::RequestsProxy::LevelUp(int unitId, int crewId, const Price& price) const {
    return OrderFor(unitId, crewId, ROUTE_LEVEL_UP, price);
}

Checkout::Order CrewsManager::RequestsProxy::DeliverLevelUp(int unitId, int crewId, const Price& price) const {
    return OrderFor(unitId, crewId, ROUTE_SPEEDUP, price);
}

}  // namespace Novaru::Core::Crews
