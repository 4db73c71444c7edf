#pragma once

#include <functional>

#include "game/features/battle/bots/ParamsRange.h"

/// A job that is tried every frame, but runs only once in an interval. The first try runs it.
class PeriodicTask {
public:
    PeriodicTask(std::function<void()> callback, float delay);
    PeriodicTask(std::function<void()> callback, ParamsRange range);

    /// Counts this frame's time. With `randomizeDelay`, a run draws the next interval from the range.
    void TryExecute(bool randomizeDelay = false);
    void Execute();
    /// Makes the next try run the job.
    void Restart() { _timer = _delay; }

private:
    std::function<void()> _callback;
    ParamsRange _range;
    float _delay, _timer;  // seconds
};
