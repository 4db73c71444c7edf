#pragma once
#include <functional>

namespace engine {

/// Marks work outside the frames that takes real time, such as a request or a worker's job, on any thread. While one
/// exists, game time does not run ahead of real time. It is destroyed only after the result is handed over.
class UnderWay {
public:
    UnderWay();
    UnderWay(UnderWay&& other) noexcept : _isHeld(other._isHeld) { other._isHeld = false; }
    ~UnderWay();
    /// Returns when no operation is under way, or after this many real seconds.
    static void WaitForAll(double seconds);

private:
    bool _isHeld = true;
};

/// A pending request with an artificial delay. While `isDelaying()` is true, game time may run ahead of it. Called by
/// the main thread only.
class DelayedOnPurpose {
public:
    explicit DelayedOnPurpose(std::function<bool()> isDelaying);
    DelayedOnPurpose(const DelayedOnPurpose&) = delete;
    ~DelayedOnPurpose();

private:
    std::function<bool()> _isDelaying;
};

}  // namespace engine
