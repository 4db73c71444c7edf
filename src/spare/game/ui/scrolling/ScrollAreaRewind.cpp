#include "game/ui/scrolling/ScrollAreaRewind.h"

COMPONENT(ScrollAreaRewind, _area, _speed, _delay, _activateOnEnable);

void ScrollAreaRewind::OnEnabled() {
    if (_started && _activateOnEnable) ScheduleRewind();
}

void ScrollAreaRewind::ScheduleRewind() { engine::CallLater(engine::On<&ScrollAreaRewind::BeginRewind>(this), _delay); }

void ScrollAreaRewind::BeginRewind() {
    _area->SetValue(1);
    _isRewinding = _started = true;
}

void ScrollAreaRewind::OnFrame() {
    if (!_isRewinding) return;
    _area->SetValue(_area->Value() - float(engine::Time().delta) * _speed);
    _isRewinding = _area->Value() > 0;
}
