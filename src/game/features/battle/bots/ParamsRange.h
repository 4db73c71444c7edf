#pragma once

#include "game/common/random/RandomTools.h"

/// The two ends between which a value is drawn.
struct ParamsRange {
    /// From `min` up to but not including `max`.
    float RandWithinRange() const { return min + (max - min) * float(MiscToolsCommon::random.NextDouble()); }

    float min = 0, max = 0;
};
