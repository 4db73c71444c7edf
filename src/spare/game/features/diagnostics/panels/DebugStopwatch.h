#pragma once
#include "engine/Engine.h"

/// Times the steps of an operation, even within one frame, and writes them to the log.
class DebugStopwatch {
public:
    static void Start(std::string_view marker = {});
    /// Ends a lap.
    static void Next(std::string_view marker);
    /// Ends the last lap, and logs them all.
    static void Stop(std::string_view marker = {});

private:
    using Clock = std::chrono::steady_clock;
    static std::int64_t ElapsedMilliseconds();

    static inline std::optional<Clock::time_point> _startedAt;  // empty while stopped
    static inline int _index = 0;
    static inline std::string _laps;
    static inline std::int64_t _lastMilliseconds = 0;
    static inline std::string _marker;
};
