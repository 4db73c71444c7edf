#pragma once
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"

class GameData;

/// The catalogue of units: the entries of the hangar's unit objects, filled from the options, in the shop's order.
class VehiclePool : public ShopItemPool<VehicleInfo> {
protected:
    ItemList GetItems() override;
    engine::Task<ItemList> GetItems_Async() override;

private:
    engine::Inject<GameData> _gameData;
};
