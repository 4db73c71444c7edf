#pragma once
#include "engine/data/Json.h"
#include "game/common/prices/Discounts.h"

/// What the shops ask for their goods. The client shows these prices and the server charges them.
/// The catalogue is the options' "TanksData"; a price is a record with "value" and "currency", or null if there is
/// none. A discount is what `Discounts::Running` finds in "TankOffers", "PatternOffers" or "DecalOffers".
namespace ShopPrices {

inline engine::Json Reduced(const engine::Json& price, int discount, int (*reduce)(int, int)) {
    const int value = engine::ToInt(price["value"].DoubleOr(0));
    if (discount <= 0 || value <= 0) return price;
    return engine::Json::Object({{"value", reduce(value, discount)}, {"currency", price["currency"]}});
}

inline engine::Json OfUnit(const engine::Json& catalogue, std::int64_t unitId, int discount = 0) {
    for (const engine::Json& unit : catalogue["tanks"].Items())
        if (unit["id"] == unitId) return Reduced(unit["price"], discount, Discounts::OffUnit);
    return {};
}

/// A pattern or a decal has one price for each group of units; the groups count from 1.
inline engine::Json OfBodykit(const engine::Json& item, std::int64_t unitGroup, int discount = 0) {
    if (unitGroup < 1) return {};
    return Reduced(item["pricesToGroups"][std::size_t(unitGroup - 1)], discount, Discounts::OffBodykit);
}

}  // namespace ShopPrices
