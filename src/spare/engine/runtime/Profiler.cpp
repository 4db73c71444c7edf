/*
 * Times frames with a steady clock, from the signal between frames to the draw signal. The two
 * handlers share one log, which keeps the file open as long as they exist.
 */
#include "engine/runtime/Profiler.h"

#include <fstream>

#include "engine/async/FrameLoop.h"
#include "engine/core/Single.h"

namespace engine::Profiler {

namespace {
using Watch = std::chrono::steady_clock;

/// The open file, and when the current frame began.
struct RawLog {
    std::ofstream file;
    Watch::time_point begin = Watch::now();
};
}  // namespace

void LogTo(const Path& file) {
    static PerRun<bool> isOn;
    if (*isOn) return;
    auto log = std::make_shared<RawLog>(std::ofstream(file));
    // Thrown before isOn is set, so a later call may try again.
    if (!log->file) throw std::runtime_error("cannot write " + file.string());
    *isOn = true;

    FrameLoop& loop = FrameLoop::Current();
    loop.onBetweenFrames.Add(On([log] { log->begin = Watch::now(); }));
    loop.onDraw.Add(On([log] {
        auto taken = std::chrono::duration_cast<std::chrono::microseconds>(Watch::now() - log->begin);
        // Flushed at once, so the lines survive a crash.
        log->file << Time().frame << ' ' << taken.count() << '\n' << std::flush;
    }));
}

}  // namespace engine::Profiler
