#pragma once
#include <string>

#include "engine/core/Enum.h"
#include "engine/data/Json.h"

namespace Novaru::Core::Prices::Common {

/// The two kinds of money.
NAMED_ENUM(PriceCurrency, int, Silver, Gold)

/// An amount of money. A missing price is an empty optional, not a price of 0.
struct Price {
    int value = 0;
    PriceCurrency currency = PriceCurrency::Silver;

    constexpr Price() = default;
    constexpr Price(int value, PriceCurrency currency) : value(value), currency(currency) {}

    /// Throws std::invalid_argument unless "currency" names one, in any letter case.
    static Price FromDictionary(const engine::Json& dictionary);
    engine::Json ToDictionary() const;

    /// The name of the coin's sprite: "silver" or "gold".
    std::string SpriteName() const;
    /// The amount as the player's country writes it: "1,500".
    std::string ValueFormat_N0() const;
    std::string LocalizedValue() const { return ValueFormat_N0(); }
    std::string ToString() const;

    explicit constexpr operator bool() const { return value != 0; }
    bool operator==(const Price&) const = default;
};

}  // namespace Novaru::Core::Prices::Common
