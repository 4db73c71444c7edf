#pragma once
#include <algorithm>

#include "engine/core/Math.h"
#include "engine/data/Json.h"

/// How a discount changes a price. The client shows the result and the server charges it.
namespace Discounts {

/// The unit that is given away, and therefore never on offer.
inline constexpr int FREE_UNIT_ID = 6;

/// For crews: rounded up, and never below 0.
inline int Apply(int price, int percent) {
    const float full = float(price), share = float(percent) / -100.f;
    return std::max(engine::CeilToInt(full + share * full), 0);
}

inline int Clamp(int percent) { return std::clamp(percent, 0, 100); }

/// Truncates the reduced price, which is computed in the precision of `Real`. The percentage is not clamped.
template <class Real> int Truncated(int price, int percent) {
    return engine::ToInt((1 - Real(percent) * Real(0.01)) * Real(price));
}

/// Units are computed with `double`, patterns and weapons with `float`: 7 % off 1000 is 929 for a unit, 930 for a
/// pattern.
inline int OffUnit(int price, int percent) { return Truncated<double>(price, Clamp(percent)); }
inline int OffBodykit(int price, int percent) { return Truncated<float>(price, Clamp(percent)); }

inline bool IsRunning(const engine::Json& offer, std::int64_t unixTime) {
    return offer["endTime"].DoubleOr(0) - double(unixTime) >= 1;
}

/// The percentage that a list of offers takes off an item now, or 0. An id is a number or a text; of several offers
/// for one item the greatest counts.
inline int Running(const engine::Json& offers, std::int64_t itemId, std::int64_t unixTime) {
    engine::Json best;
    const auto percentOf = [](const engine::Json& offer) { return engine::ToInt(offer["discount"].DoubleOr(0)); };
    for (const engine::Json& offer : offers.Items())
        if ((offer["id"] == itemId || offer["id"] == std::to_string(itemId)) && percentOf(offer) > percentOf(best))
            best = offer;
    return IsRunning(best, unixTime) ? percentOf(best) : 0;
}

}  // namespace Discounts
