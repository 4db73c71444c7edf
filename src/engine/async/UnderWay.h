#pragma once

namespace engine {

/// Held, on any thread, while something outside the frames takes real time: a request, a worker's job.
/// Meanwhile clocks that run ahead go no faster than real time. Let go only after the result is handed over.
class UnderWay {
public:
    UnderWay() : UnderWay(1) {}
    UnderWay(UnderWay&& other) noexcept : _weight(other._weight) { other._weight = 0; }
    ~UnderWay();
    /// Returns when nothing is under way, or after so many real seconds.
    static void WaitForAll(double seconds);

protected:
    explicit UnderWay(int weight);

private:
    int _weight;
};

/// Held by whoever delays something that is under way on purpose, by the game's clock: it no longer holds that clock.
class Excused : public UnderWay {
public:
    Excused() : UnderWay(-1) {}
};

}  // namespace engine
