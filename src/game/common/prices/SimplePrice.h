#pragma once
#include "game/common/prices/Price.h"

namespace Novaru::Core::Prices::Common {

/// The price in a reward or a consumable's record, whose reading never fails.
struct SimplePrice {
    PriceCurrency currency = PriceCurrency::Silver;
    int value = 0;

    constexpr SimplePrice() = default;
    constexpr SimplePrice(int value, PriceCurrency currency) : currency(currency), value(value) {}

    /// What is missing or unknown reads as 0 and as silver.
    static SimplePrice FromDictionary(const engine::Json& dictionary);
    constexpr Price ToPrice() const { return {value, currency}; }

    bool operator==(const SimplePrice&) const = default;
};

}  // namespace Novaru::Core::Prices::Common
