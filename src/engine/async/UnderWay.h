#pragma once
#include "engine/async/Clock.h"

namespace engine {

/// Held, on any thread, while something outside the frames takes real time: a request, a worker's job.
/// Meanwhile clocks that run ahead go no faster than real time. Let go only after the result is handed over.
class UnderWay {
public:
    UnderWay();
    UnderWay(UnderWay&& other) noexcept : _isHeld(other._isHeld) { other._isHeld = false; }
    ~UnderWay();
    /// Returns when nothing is under way, or after so many real seconds.
    static void WaitForAll(double seconds);

private:
    bool _isHeld = true;
};

/// Held by whoever delays something that is under way on purpose: until the date, that does not hold the clocks.
class Excused {
public:
    explicit Excused(Date until);
    Excused(const Excused&) = delete;
    ~Excused();

private:
    Date _until;
};

}  // namespace engine
