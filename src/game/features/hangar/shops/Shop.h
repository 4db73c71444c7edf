#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/prices/Price.h"
#include "game/state/catalogue/items/IShopSelection.h"

class GameData;
class ProfileInfo;
class VehicleInfo;

/// What all shops of the hangar share: the unit that they sell for, its crew, and the unit on the stand.
class Shop : public engine::Component, public IShopSelection {
public:
    /// The kinds of item that can change a unit's parameters, as flags.
    NAMED_ENUM_MEMBER(ItemType, int, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, Crew = 16, All = 31)
    friend constexpr ItemType operator|(ItemType first, ItemType second) { return ItemType(int(first) | int(second)); }

    static inline engine::Ref<Shop> Instance;
    /// The unit on the stand. Every answer that changes the player's units may replace it, and the current one too:
    /// keep ids across a request.
    static inline engine::Ref<UserVehicle> VehicleInView;

    /// 0 without a current unit.
    static int CurrentVehicleId();
    /// 0 without a unit in view.
    static int VehicleInViewId();
    /// The unit of the unit shop's cell; null if the id has no cell.
    static UserVehicle* TryGetVehicle(int unitId);
    /// As TryGetVehicle, and logs the search.
    static UserVehicle* GetVehicle(int unitId);
    /// What the server charges for the unit; none if it has no price.
    static std::optional<Novaru::Core::Prices::Common::Price> PriceOf(const VehicleInfo& unit);

    /// The crew as the current unit would have it; none unless it is owned and in service.
    static std::optional<Novaru::SubCore::Crews::UserCrew> GetCrew(int crewId);
    std::optional<Novaru::SubCore::Crews::UserCrew> GetInstalledCrew() const override;

protected:
    void OnWake() override;

private:
    void ShopInfoLoadedFromServerMessageHandler();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
};
