#pragma once
#include "engine/data/Json.h"

namespace Novaru::Core::Prices::Common {

/// A factor on the prices of fuel and consumables that applies from a given amount of experience on.
struct PriceMultiplier {
    int multiplier = 1;
    int minExperience = 0;
    int maxExperience = 0;  // takes no part in choosing a group

    PriceMultiplier(int multiplier, int minExperience, int maxExperience)
        : multiplier(multiplier), minExperience(minExperience), maxExperience(maxExperience) {}
    /// A field that cannot be read is logged and keeps its default.
    explicit PriceMultiplier(const engine::Json& dictionary);
};

}  // namespace Novaru::Core::Prices::Common
