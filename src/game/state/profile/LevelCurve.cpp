/*
 * Converts experience to levels and back: 500 points give level 2, 1500 give level 4. The two
 * formulas must change together.
 */
#include "game/state/profile/LevelCurve.h"

#include "engine/core/Math.h"

namespace {

constexpr double HEAD_START = 500;
constexpr double SCALE = 1000;

}  // namespace

int LevelCurve::LevelForExperience(int experience) {
    return engine::ToInt(LEVEL_MULTIPLIER * (std::log2((experience + HEAD_START) / SCALE) + 1));
}

int LevelCurve::ExperienceForLevel(int level) {
    // The formula would give 207 for level 1, but a profile is there from 0 points on.
    if (level < 2) return 0;
    return engine::ToInt(std::exp2(level / double(LEVEL_MULTIPLIER) - 1) * SCALE) - int(HEAD_START);
}
