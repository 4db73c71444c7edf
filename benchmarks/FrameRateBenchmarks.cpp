#include <ctime>

#include "Aim.h"
#include "engine/graphics/FramePacer.h"
#include "engine/graphics/Screen.h"

namespace {
constexpr double TOLERANCE = .05;

/// Empty frames under a limit. They fail when they come too early, or when the wait keeps the processor busy.
void FrameAtALimit(benchmark::State& state, int framesPerSecond) {
    Bench bench;
    engine::Screen::Current().targetFrameRate = framesPerSecond;
    engine::FramePacer pacer;
    const std::clock_t processorTime = std::clock();
    double seconds = 0;
    for (auto _ : state) seconds += pacer.WaitForFrame(engine::Screen::Current().SecondsPerFrame());

    if (double(state.iterations()) / seconds > framesPerSecond * (1 + TOLERANCE)) state.SkipWithError("too fast");
    if (double(std::clock() - processorTime) / CLOCKS_PER_SEC > seconds * TOLERANCE) state.SkipWithError("it spins");
}

void FrameAtTheHangarsLimit(benchmark::State& state) { FrameAtALimit(state, 30); }
void FrameAtAWeakDevicesLimit(benchmark::State& state) { FrameAtALimit(state, 60); }
}  // namespace

AIM(FrameAtTheHangarsLimit, Under, 1000. / 30 * (1 + TOLERANCE));
AIM(FrameAtAWeakDevicesLimit, Under, 1000. / 60 * (1 + TOLERANCE));
