#pragma once
#include "engine/Engine.h"

/// The handlers of a throttle's two buttons.
class Throttle : public engine::Component {
public:
    /// -1, 0 or 1.
    static inline engine::PerRun<float> AccelerationValue;

    void OnLowerThrottle() const { *AccelerationValue = -1; }
    void OnHigherThrottle() const { *AccelerationValue = 1; }
    void OnThrottleBtnRelease() const { *AccelerationValue = 0; }
};
