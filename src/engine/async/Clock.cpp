/*
 * Gives the frame loop's clock, and a date that is the system's own unless SetNow has stored one
 * other than Date().
 */
#include "engine/async/Clock.h"

#include <atomic>

#include "engine/async/FrameLoop.h"

namespace engine {

namespace {
std::atomic<Date> drivenDate;  // none: no frames are running
}

Clock& Time() { return FrameLoop::Current().clock; }

Date Now() {
    Date date = drivenDate;
    return date != Date() ? date : std::chrono::floor<Date::duration>(std::chrono::system_clock::now());
}

void SetNow(Date date) { drivenDate = date; }

}  // namespace engine
