#include "game/features/diagnostics/panels/DebugStopwatch.h"

#include "game/common/logging/Log.h"

using engine::Format, Novaru::Core::Analysis::Log;

namespace {
constexpr auto NAME = "DebugStopwatch";
}

void DebugStopwatch::Start(std::string_view marker) {
    _marker = marker;
    _laps.clear();
    _index = 0;
    _lastMilliseconds = 0;
    _startedAt = Clock::now();
    Log::Error(Format("<color=white>[{0}]    _{1}_  {2}  {3}</color>", NAME, "Start", engine::Time().frame, marker));
}

void DebugStopwatch::Next(std::string_view marker) {
    const std::int64_t elapsed = ElapsedMilliseconds();
    const std::int64_t lap = elapsed - std::exchange(_lastMilliseconds, elapsed);
    _laps += Format("Index: {0}; Milliseconds: {1};  {2}  {3}\n", _index++, lap, engine::Time().frame, marker);
}

void DebugStopwatch::Stop(std::string_view marker) {
    Next(marker);
    Log::Error(Format("<color=yellow>[{0}]    _{1}_  {2}  {3}</color>\n", NAME, "Stop", engine::Time().frame, _marker) +
               Format("<color=yellow>{0}</color>", _laps));
    _startedAt.reset();
    _laps.clear();
    _index = 0;
}

std::int64_t DebugStopwatch::ElapsedMilliseconds() {
    if (!_startedAt) return _lastMilliseconds;
    return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - *_startedAt).count();
}
