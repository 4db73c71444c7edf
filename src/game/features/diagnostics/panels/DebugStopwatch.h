#pragma once
#include "engine/Engine.h"

/// Writes to the log how long the steps of something took, also within one frame.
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

    static inline std::optional<Clock::time_point> _startedAt;  // none: it stands
    static inline int _index = 0;
    static inline std::string _laps;
    static inline std::int64_t _lastMilliseconds = 0;
    static inline std::string _marker;
};
