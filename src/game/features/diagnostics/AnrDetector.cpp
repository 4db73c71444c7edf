/*
 * Compares the real time of each tick with that of the tick before and logs a gap that reaches the
 * minimum interval.
 */
#include "game/features/diagnostics/AnrDetector.h"

#include "engine/text/DateTime.h"
#include "game/common/logging/Log.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

void AnrDetector::Initialize() {
    _lastTimestamp = Time().real;
    _previousTickDateTime = Now();
    _runtime->onFocus.Add(On<&AnrDetector::OnFocusChanged>(this));
    EveryFrame().Subscribe(On<&AnrDetector::Tick>(this));
    LogInfo("AnrDetector initialized with interval {}", _freezeMinInterval);
}

void AnrDetector::Dispose() { LogInfo("AnrDetector disposed"); }

void AnrDetector::Tick() {
    // Both stored times are replaced before the early return, so a gap spans one tick and not the
    // time since the last freeze.
    const auto elapsed = float(Time().real - std::exchange(_lastTimestamp, Time().real));
    const Date previousTick = std::exchange(_previousTickDateTime, Now());
    if (elapsed < _freezeMinInterval) return;
    // With an interval of 0.5, a gap of 0.4 is skipped and 0.5 is logged; the first freeze has
    // index 0.
    Log::Error(Format("AnrDetector freeze {0}: elapsed {1} | previous nonFreeze TickDateTime (hh:mm:ss.fff):{2}",
                      _anrIndex++, elapsed, FormatDate(ToLocal(previousTick), "hh:mm:ss.fff tt")));
}

void AnrDetector::OnFocusChanged(bool isFocused) {
    Log::Error(Format("=============================== _focusChanged:{0}", isFocused));
}
