#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

/// The times of the frame loop, in seconds, which `RunFrame` advances.
struct Clock {
    static constexpr double PHYSICS_STEP = 0.02;
    static constexpr double LONGEST_FRAME = 1. / 3;  // the rest of a longer frame counts only as real time

    double scaled = 0;         // game time
    double unscaled = 0;       // frame time
    double physics = 0;        // game time at the end of the last physics step
    double real = 0;           // since the start
    double scale = 1;          // how fast game time goes; 0 is a pause
    double delta = 0;          // game time of this frame
    double unscaledDelta = 0;  // frame time of this frame
    std::int64_t frame = 0;    // how many have begun
    bool isPaused = false;     // the window is put away: frames go on, but game time stands
};
/// The clock of the frame loop: `engine::Time().delta`.
Clock& Time();

using Date = std::chrono::sys_time<std::chrono::microseconds>;
/// The device's date in UTC, from any thread. It moves with the frames, so it runs ahead when they do.
Date Now();
void SetNow(Date date);

}  // namespace engine
