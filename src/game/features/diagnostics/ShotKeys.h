#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

/// Decides when a screenshot is due: when the shot key is released, and periodically while the timer is switched on.
class ShotKeys {
public:
    struct Keys {
        engine::Key instant, timer;
    };

    explicit ShotKeys(double firstTimedShot = 0) : _shootTime(firstTimedShot) {}
    /// Polls the keys; call it once per frame. The timer key toggles `usesTimer`.
    bool IsShotDue(Keys keys, bool& usesTimer, float timerSeconds);

private:
    double _shootTime;  // game time
};
