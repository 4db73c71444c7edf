#pragma once
#include "engine/data/Json.h"

/// What the shops ask for their goods. The client shows these prices and the server charges them.
/// The catalogue is the options' "TanksData"; a price is a record with "value" and "currency", or null if there is
/// none.
namespace ShopPrices {

inline engine::Json OfUnit(const engine::Json& catalogue, std::int64_t unitId) {
    for (const engine::Json& unit : catalogue["tanks"].Items())
        if (unit["id"] == unitId) return unit["price"];
    return {};
}

/// A pattern or a decal has one price for each group of units; the groups count from 1.
inline engine::Json OfBodykit(const engine::Json& item, std::int64_t unitGroup) {
    return unitGroup >= 1 ? item["pricesToGroups"][std::size_t(unitGroup - 1)] : engine::Json();
}

}  // namespace ShopPrices
