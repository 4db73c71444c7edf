/*
 * Counts down by a call to Count each second; starting a running counter restarts it.
 */
#include "game/features/battle/core/Counter.h"

COMPONENT(Counter);

void Counter::StartTimer(int count) {
    StopTimer();
    _countAtStart = std::max(count, 0);
    // One too many, because Count lowers it before raising: StartTimer(3) raises 3 at once, then
    // 2, 1 and 0.
    _currentCount = _countAtStart + 1;
    _isActive = true;
    engine::CallRepeatedly(engine::On<&Counter::Count>(this), 1, 1);
    Count();
}

void Counter::StopTimer() {
    engine::StopCalling(engine::On<&Counter::Count>(this));
    _isActive = false;
}

void Counter::MoveToEnd() {
    _currentCount = 1;
    Count();
}

void Counter::Count() {
    onCount.Raise(--_currentCount);
    if (_currentCount > 0) return;
    // Stops before OnStop is raised, so that a handler can start the timer again.
    StopTimer();
    OnStop.Raise();
}
