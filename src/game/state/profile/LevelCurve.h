#pragma once

/// How experience turns into levels: two levels for each doubling.
struct LevelCurve {
    static constexpr float LEVEL_MULTIPLIER = 2;

    /// Below 1 for the first points; a profile's level never is.
    static int LevelForExperience(int experience);
    /// Rounded down: odd levels need one point more than this returns.
    static int ExperienceForLevel(int level);
};
