#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "game/common/prices/Price.h"

namespace Novaru::Core::Crews::Views {

/// The figures that the views show of a crew. Times are in seconds; a progress is the share that is left.
struct CrewState {
    using OptionalPrice = std::optional<Prices::Common::Price>;

    std::string Name{};  // a language key
    int Rank = 0;        // the crew's type, 0 to 3
    int AvailabilityLevel = 0;
    std::string IconIndex{};
    int Discount = 0;  // in percent
    int Level = 0;
    std::int64_t ServiceTime = 0;  // what is left of it, or all of it for a crew that is not owned
    std::int64_t ServiceMaxTime = 0;
    float ServiceTimeProgress = 0;
    std::int64_t NextLevelDeliveryTime = 0;
    std::int64_t NextLevelDeliveryMaxTime = 0;
    float NextLevelDeliveryProgress = 0;
    std::int64_t DiscountTime = 0;
    OptionalPrice Price{}, DiscountPrice{}, NextLevelPrice{}, DeliveryNextLevelPrice{};
};

}  // namespace Novaru::Core::Crews::Views
