#pragma once

/// What the damage of a hit is multiplied by. The server's options may name other ratios for the first two.
struct DamageRatios {
    static constexpr float CRIT_DAMAGE_RATIO = 3;
    static constexpr float NORM_DAMAGE_RATIO = 1;
    static constexpr float RANDOM_DAMAGE_RATIO_LOWER_BOUND = 0.9f;
    static constexpr float RANDOM_DAMAGE_RATIO_UPPER_BOUND = 1.1f;
    /// The share of the damage that a newbie's unit takes.
    static constexpr float NEWBIE_DAMAGE_RATIO = 0.5f;
};
