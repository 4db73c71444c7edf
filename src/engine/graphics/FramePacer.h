#pragma once
#include <chrono>

namespace engine {

/// Limits the frame rate by sleeping between frames. If one sleep takes too long, the next is shorter.
class FramePacer {
public:
    /// Sleeps until the next frame is due, and returns the real seconds since the last one.
    double WaitForFrame(double secondsPerFrame);

private:
    using RealClock = std::chrono::steady_clock;
    RealClock::time_point _last = RealClock::now(), _due = _last;
};

}  // namespace engine
