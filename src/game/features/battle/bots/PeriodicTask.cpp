/*
 * Adds up frame time until it exceeds the interval, then runs the callback and counts again from
 * zero.
 */
#include "game/features/battle/bots/PeriodicTask.h"

#include "engine/Engine.h"

// The timer starts full, so the first frame with any elapsed time passes the limit.
PeriodicTask::PeriodicTask(std::function<void()> callback, float delay)
    : _callback(std::move(callback)), _delay(delay), _timer(delay) {}

PeriodicTask::PeriodicTask(std::function<void()> callback, ParamsRange range)
    : PeriodicTask(std::move(callback), range.RandWithinRange()) {
    _range = range;
}

void PeriodicTask::TryExecute(bool randomizeDelay) {
    _timer += float(engine::Time().delta);
    if (_timer <= _delay) return;
    Execute();
    if (randomizeDelay) _delay = _range.RandWithinRange();
}

void PeriodicTask::Execute() {
    _callback();
    // Time beyond the interval is dropped, not carried over.
    _timer = 0;
}
