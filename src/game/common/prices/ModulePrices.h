#pragma once
#include <algorithm>
#include <optional>
#include <span>

#include "engine/core/Math.h"

/// What modules cost and how long they take. The client shows these figures and the server applies them.
namespace ModulePrices {

/// In silver; the first upgrade is level 1. None for a level that is not for sale.
inline std::optional<int> OfLevel(std::span<const float> prices, float priceRatio, int level) {
    if (level < 1 || level > std::ssize(prices)) return {};
    return engine::ToInt(std::trunc(prices[level - 1]) * priceRatio);
}

/// The gold that finishes a delivery at once. The bands are upper bounds in minutes, each with the price of a whole
/// delivery. None if the band has no price.
inline std::optional<int> OfQuickDelivery(std::span<const float> bands, std::span<const float> prices,
                                          float minutesLeft) {
    if (bands.empty()) return {};
    std::size_t band = 0;
    while (band + 1 < bands.size() && minutesLeft > bands[band]) ++band;
    if (band >= prices.size()) return {};

    const float price = prices[band] / bands[band] * minutesLeft;
    return band + 1 < bands.size() ? std::max(engine::CeilToInt(price), 1) : engine::RoundToInt(price);
}

/// The minutes of delivery for the upgrade from this level to the next; levels beyond the list use its last entry.
inline float DeliveryMinutes(std::span<const float> bands, int currentLevel) {
    return bands.empty() ? 0 : bands[std::clamp(currentLevel, 0, int(bands.size()) - 1)];
}

}  // namespace ModulePrices
