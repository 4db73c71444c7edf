/*
 * Swaps in a target of 300 frames per second, waits for the condition or the time limit, and then
 * puts the former rate back.
 */
#include "game/state/project/framerate/HurriedFrames.h"

#include "engine/graphics/Screen.h"

namespace {
constexpr int HURRIED_FRAME_RATE = 300;
constexpr double LONGEST_HURRY_SECONDS = 2;
}  // namespace

engine::Flow HurryFramesUntil(std::function<bool()> condition) {
    engine::Screen& screen = engine::Screen::Current();
    const int usualRate = std::exchange(screen.targetFrameRate, HURRIED_FRAME_RATE);
    const engine::Finally calmDown([&screen, usualRate] {
        // A rate that was set during the wait is kept: if the hangar chose 30 meanwhile, 30 stays.
        if (screen.targetFrameRate == HURRIED_FRAME_RATE) screen.targetFrameRate = usualRate;
    });
    co_await engine::AnyOf(engine::Until(std::move(condition)), engine::RealSeconds(LONGEST_HURRY_SECONDS));
}
