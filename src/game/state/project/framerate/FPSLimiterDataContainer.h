#pragma once
#include "engine/Engine.h"

namespace Novaru::ProjectLayer::FpsLimiter {

/// The limits of the frame rate, and what counts as a weak device. A rate of -1 is the display's own.
class FPSLimiterDataContainer : public engine::Component {
public:
    int hangarLimitFPS_Mobile = 30, hangarLimitFPS_PC = 50;
    int battleLimitFPS_Mobile = -1, battleLimitFPS_PC = 60;
    int platformsDefaultFrameRate = -1;
    /// How many vertical blanks to wait for between two frames.
    int noVerticalSync = 0, everyBlankSync = 1;

    float cpuFrequencyThreshold = 1.7f;  // GHz
    int ramThreshold = 6;                // GB
};

}  // namespace Novaru::ProjectLayer::FpsLimiter
