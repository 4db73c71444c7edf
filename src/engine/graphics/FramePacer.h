#pragma once
#include <chrono>

namespace engine {

/// Limits the frame rate by sleeping between frames. If one sleep takes too long, the next is shorter.
class FramePacer {
public:
    /// Sleeps until the next frame is due, and returns the real seconds since the last one.
    double WaitForFrame(double secondsPerFrame);

private:
    /// Since the machine was started. Counts on while the machine is suspended, which the standard clocks do not.
    static std::chrono::nanoseconds Uptime();

    std::chrono::nanoseconds _last = Uptime(), _due = _last;
};

}  // namespace engine
