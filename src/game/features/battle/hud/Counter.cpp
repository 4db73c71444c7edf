/*
 * Counts down through one repeating call, which a restart replaces.
 */
#include "game/features/battle/hud/Counter.h"

#include "engine/interface/TextMesh.h"

COMPONENT(Counter);

void Counter::StartTimer(int count, bool showCounter) {
    StopTimer();
    _countAtStart = std::max(count, 0);
    // One too high because Count below lowers it at once: 3 shows 3 now.
    _currentCount = _countAtStart + 1;
    _isActive = true;
    Owner().SetActive(showCounter);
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
    Owner().Get<ui::TextMesh>()->SetText(std::to_string(--_currentCount));
    if (_currentCount > 0) return;
    // Stopped before the event, so a handler may start the timer again.
    StopTimer();
    OnStop.Raise();
}
