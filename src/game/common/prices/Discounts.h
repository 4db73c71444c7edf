#pragma once
#include <algorithm>

#include "engine/core/Math.h"

/// How a discount changes a price. The client shows the result and the server charges it.
namespace Discounts {

/// Rounded up, and never below 0.
inline int Apply(int price, int percent) {
    const float full = float(price), share = float(percent) / -100.f;
    return std::max(engine::CeilToInt(full + share * full), 0);
}

}  // namespace Discounts
