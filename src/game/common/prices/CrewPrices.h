#pragma once
#include "engine/data/Json.h"
#include "game/common/prices/ModulePrices.h"

/// What crews cost and how long they train. The client shows these figures and the server applies them.
namespace CrewPrices {

/// The group of a unit of the options' "TanksData", counted from 1; 0 for an unknown unit.
inline int GroupOfUnit(const engine::Json& catalogue, std::int64_t unitId) {
    for (const engine::Json& unit : catalogue["tanks"].Items())
        if (unit["id"] == unitId) return int(unit["tankGroup"].IntegerOr(0));
    return 0;
}

/// The "group" of the record in "pricesToGroups" that holds a crew's price for the units of a group.
inline int KeyOfGroup(int unitGroup) { return unitGroup - 1; }

inline int OfLevel(int listPrice, float priceRatio) { return engine::ToInt(priceRatio * float(listPrice)); }

/// The minutes of training that lead to a level; 0 for a level outside the list.
inline float TrainingMinutes(std::span<const float> times, int level) {
    return level >= 1 && level <= std::ssize(times) ? times[level - 1] : 0;
}

/// The gold that finishes a training at once; 0 where the lists give no rate.
inline int OfQuickDelivery(std::span<const float> times, std::span<const float> prices, float minutesLeft) {
    if (minutesLeft <= 0 || times.empty()) return 0;
    if (times.back() <= 0 && minutesLeft > std::ranges::max(times)) return 0;
    return ModulePrices::OfQuickDelivery(times, prices, minutesLeft).value_or(0);
}

}  // namespace CrewPrices
