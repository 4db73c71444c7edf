#pragma once
#include "engine/interface/Easing.h"

/// Counts from one amount to another within 0.8 s, for a label that shows each step:
/// `for (Counting counting(0, 250); !counting.IsOver();) { co_await engine::NextFrame(); Write(counting.Step()); }`
class Counting {
public:
    Counting(std::int64_t from, std::int64_t to) : _from(double(from)), _to(double(to)) {}

    bool IsOver() const { return _easing.IsOver(); }
    /// Once a frame: the amount to show now. The last one is the target.
    std::int64_t Step() { return std::llround(std::lerp(_from, _to, double(_easing.Step()))); }

private:
    double _from, _to;
    ui::Easing _easing{.8f};
};
