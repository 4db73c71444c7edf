#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

/// Says when a screenshot is due: at the release of one key, and again and again while another has switched a timer on.
class ShotKeys {
public:
    struct Keys {
        engine::Key instant, timer;
    };

    explicit ShotKeys(double firstTimedShot = 0) : _shootTime(firstTimedShot) {}
    /// Once a frame. The timer's key turns `usesTimer` over.
    bool IsShotDue(Keys keys, bool& usesTimer, float timerSeconds);

private:
    double _shootTime;  // game time
};
