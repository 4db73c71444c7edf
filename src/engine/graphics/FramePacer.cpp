#include "engine/graphics/FramePacer.h"

#include <algorithm>
#include <ctime>
#include <thread>
#include <utility>

namespace engine {

using namespace std::chrono;

nanoseconds FramePacer::Uptime() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return seconds(time.tv_sec) + nanoseconds(time.tv_nsec);
}

double FramePacer::WaitForFrame(double secondsPerFrame) {
    _due = std::max(_due + round<nanoseconds>(duration<double>(secondsPerFrame)), Uptime());
    std::this_thread::sleep_for(_due - Uptime());
    const nanoseconds now = Uptime();
    return duration<double>(now - std::exchange(_last, now)).count();
}

}  // namespace engine
