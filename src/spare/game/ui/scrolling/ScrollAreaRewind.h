#pragma once
#include "engine/interface/controls/ScrollArea.h"

/// Scrolls an area once from its end back to its start, so that the player sees that it scrolls.
class ScrollAreaRewind : public engine::Component {
protected:
    void OnStart() override { ScheduleRewind(); }
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ScheduleRewind();
    void BeginRewind();

    engine::Ref<ui::ScrollArea> _area;
    float _speed = 1;  // content lengths per second
    float _delay = 0;
    bool _activateOnEnable = false;
    bool _isRewinding = false, _started = false;
};
