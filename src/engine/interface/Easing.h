#pragma once
#include "engine/Engine.h"

namespace ui {

/// How far a movement has come after a share of its time: fast at first, never beyond its goal.
constexpr float EaseOut(float share) { return 1 - (1 - share) * (1 - share); }

/// The time of a movement of the interface, which goes on while the game is paused.
class Easing {
public:
    explicit Easing(float seconds) : _seconds(seconds) {}
    bool IsOver() const { return _share >= 1; }
    /// Once a frame: how far it has come, from 0 to 1.
    float Step() {
        _share = std::min(1.f, _share + float(engine::Time().unscaledDelta) / _seconds);
        return EaseOut(_share);
    }

private:
    float _seconds;
    float _share = 0;
};

}  // namespace ui
