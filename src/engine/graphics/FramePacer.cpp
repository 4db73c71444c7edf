#include "engine/graphics/FramePacer.h"

#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

double FramePacer::WaitForFrame(double secondsPerFrame) {
    using Seconds = std::chrono::duration<double>;
    _due = std::max(_due + std::chrono::round<RealClock::duration>(Seconds(secondsPerFrame)), RealClock::now());
    std::this_thread::sleep_until(_due);
    const auto now = RealClock::now();
    return Seconds(now - std::exchange(_last, now)).count();
}

}  // namespace engine
