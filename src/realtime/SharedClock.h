#pragma once
#include "engine/Engine.h"

namespace realtime {

/// A server's time, which runs on by the engine's real time. Within one connection it waits rather than step back.
class SharedClock {
public:
    double Now() const { return _offset ? std::max(_earliest, engine::Time().real + *_offset) : 0; }

    void Follow(double serverTime) {
        _earliest = std::exchange(_isFollowing, true) ? Now() : 0;
        _offset = serverTime - engine::Time().real;
    }
    /// The next server may have any time.
    void Release() { _isFollowing = false; }

private:
    std::optional<double> _offset;
    double _earliest = 0;
    bool _isFollowing = false;
};

}  // namespace realtime
