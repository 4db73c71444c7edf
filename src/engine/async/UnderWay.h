#pragma once
#include <functional>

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

/// Held by whoever delays something that is under way on purpose: while the delay goes on, that does not hold the
/// clocks. The main thread asks, so that it never runs ahead on an excuse that its holder has not taken back yet.
class Excused {
public:
    explicit Excused(std::function<bool()> isDelaying);
    Excused(const Excused&) = delete;
    ~Excused();

private:
    std::function<bool()> _isDelaying;
};

}  // namespace engine
