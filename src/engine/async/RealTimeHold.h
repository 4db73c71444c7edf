#pragma once

namespace engine {

/// Exists while the game shares a clock with another process, and keeps game time from running faster than real time.
/// Unlike `UnderWay`, it does not keep the engine from being idle.
class RealTimeHold {
public:
    RealTimeHold();
    RealTimeHold(const RealTimeHold&) = delete;
    ~RealTimeHold();
};

}  // namespace engine
