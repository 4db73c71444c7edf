#pragma once

namespace Bots {

/// A bot's fire discipline: bursts of a drawn length, with a drawn number of refused shots between them.
class BurstRule {
public:
    /// Without a burst size or a pause size he fires without pauses.
    struct Sizes {
        int burst = 0, burstDeviation = 0, pause = 0, pauseDeviation = 0;
    };

    /// Called before each shot. False refuses it.
    bool AllowsShot(const Sizes& sizes);

private:
    void CalculateBurstLimitations(const Sizes& sizes);

    int _burstCounterLimit = 0;  // negative during a pause
    int _burstPauseCounterLimit = 0;
};

}  // namespace Bots
