#include "engine/interface/controls/ScrollArea.h"

/// Scrolls an area once from its end back to its start, so that the player sees that it scrolls.
class ScrollAreaRewind : public engine::Component {
protected:
    void OnStart() override { ScheduleRewind(); }
    void OnEnabled() override {
        if (_started && _activateOnEnable) ScheduleRewind();
    }
    void OnFrame() override {
        if (!_isRewinding) return;
        _area->SetValue(_area->Value() - float(engine::Time().delta) * _speed);
        _isRewinding = _area->Value() > 0;
    }

private:
    void ScheduleRewind() { engine::CallLater(engine::On<&ScrollAreaRewind::BeginRewind>(this), _delay); }
    void BeginRewind() {
        _area->SetValue(1);
        _isRewinding = _started = true;
    }

    engine::Ref<ui::ScrollArea> _area;
    float _speed = 1;  // content lengths per second
    float _delay = 0;
    bool _activateOnEnable = false;
    bool _isRewinding = false, _started = false;
};

COMPONENT(ScrollAreaRewind, _area, _speed, _delay, _activateOnEnable);
