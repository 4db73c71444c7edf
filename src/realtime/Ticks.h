#pragma once
#include "engine/Engine.h"

namespace realtime {

/// Keeps a rate in real time whatever the frame rate is. Ticks that a long frame has missed are not made up for.
class Ticks {
public:
    /// To be called once in each frame.
    bool IsDue(double interval) {
        const double now = engine::Time().real;
        if (now < _next) return false;
        _next = std::max(_next + interval, now);
        return true;
    }

private:
    double _next = 0;
};

}  // namespace realtime
