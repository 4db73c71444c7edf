#pragma once
#include "engine/Engine.h"

namespace realtime {

/// A server's time, continued with the engine's real time. Within one connection it never goes back: after a correction
/// to an earlier time it stands still until that has caught up.
class SharedClock {
public:
    double Now() const { return _offset ? std::max(_earliest, engine::Time().real + *_offset) : 0; }

    void Follow(double serverTime) {
        _earliest = std::exchange(_isFollowing, true) ? Now() : 0;
        _offset = serverTime - engine::Time().real;
    }
    /// Called when a connection ends: the time of the next server may be an earlier one.
    void Release() { _isFollowing = false; }

private:
    std::optional<double> _offset;
    double _earliest = 0;
    bool _isFollowing = false;
};

}  // namespace realtime
