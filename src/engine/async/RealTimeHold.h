#pragma once

namespace engine {

/// Held while the game shares a clock with another process. Meanwhile clocks that run ahead go no faster than real
/// time, as they do while something is `UnderWay`, but the engine can still count as idle.
class RealTimeHold {
public:
    RealTimeHold();
    RealTimeHold(const RealTimeHold&) = delete;
    ~RealTimeHold();
};

}  // namespace engine
