/*
 * Counts frames and, at each refresh, divides the count by the scaled time that has passed since
 * the last one. The rounded rate goes to the main label, then through a ring buffer to the average
 * and into a running minimum, if those labels exist. InitFpsCalculations has to run first: it
 * sizes the buffer and starts the repeating call to Calc.
 */
#include "game/features/diagnostics/FPSCalculator.h"

#include "engine/interface/Interface.h"
#include "engine/interface/TextMesh.h"
#include "game/common/logging/Log.h"
#include "game/features/diagnostics/SignalColors.h"
#include "game/state/config/GameData.h"

using namespace engine;

COMPONENT(FPSCalculator, _wrapper, _normalFPSThreshold, _lowFPSThreshold, _refreshInterval, _roundDigits,
          _minCountingCooldown, _averageCountnterval, _mainTextMesh, _averageTextMesh, _minTextMesh,
          InitFpsCalculations, TurnCameraOff);

namespace {
constexpr auto CURRENT_FPS_HEADER = "FPS", AVERAGE_FPS_HEADER = "AVR", MIN_FPS_HEADER = "MIN";
constexpr double BLINK_SECONDS = 10;
}  // namespace

void FPSCalculator::InitFpsCalculations() {
    if (!_mainTextMesh) _mainTextMesh = Owner().Get<ui::TextMesh>();
    if (!_mainTextMesh) {
        Novaru::Core::Analysis::Log::Error("There is no text label to show the frame rate");
        return _wrapper->SetActive(false);
    }
    if (_averageTextMesh) {
        _shouldDrawAvr = _firstCounting = true;
        _currentIndex = 0;
        // At least one slot is kept, because TakeIntoAverage writes to the buffer without checking
        // for an empty one.
        _forAverageFps.assign(std::size_t(std::max(_averageCountnterval, 1)), 0);
    }
    if (_minTextMesh) {
        _minTextMesh->Owner().SetActive(false);
        _minFrameRate = std::numeric_limits<double>::max();
        CallLater(On<&FPSCalculator::StartCountMin>(this), _minCountingCooldown);
    }
    // Without this, a second initialization could leave two refresh calls running, which would
    // split the frame count between them.
    StopCalling(On<&FPSCalculator::Calc>(this));
    CallRepeatedly(On<&FPSCalculator::Calc>(this), 0, _refreshInterval);
}

// Until this runs, Calc returns before it touches the minimum, so the rates of the first seconds
// do not lower it.
void FPSCalculator::StartCountMin() {
    _minTextMesh->Owner().SetActive(true);
    _shouldDrawMin = true;
}

void FPSCalculator::Calc() {
    const double seconds = Time().scaled - std::exchange(_lastCalcTime, Time().scaled);
    // Scaled time stands still while the time scale is 0, and the division below needs a positive
    // span.
    if (seconds <= 0) return;
    const double value = Rounded(std::exchange(_frameCount, 0) / seconds);
    DrawValue(*_mainTextMesh, CURRENT_FPS_HEADER, value);
    if (_shouldDrawAvr) DrawValue(*_averageTextMesh, AVERAGE_FPS_HEADER, Rounded(TakeIntoAverage(value)));
    if (!_shouldDrawMin) return;
    _minFrameRate = std::min(_minFrameRate, value);
    DrawValue(*_minTextMesh, MIN_FPS_HEADER, _minFrameRate);
}

double FPSCalculator::TakeIntoAverage(double value) {
    _forAverageFps[_currentIndex++] = value;
    // Taken before the index wraps. Until the buffer has been filled once, its unused slots are
    // zeros, so only the written ones may count: 60 and then 30 give 90 / 2 = 45.
    const std::size_t filled = _firstCounting ? _currentIndex : _forAverageFps.size();
    if (_currentIndex == _forAverageFps.size()) {
        _currentIndex = 0;
        _firstCounting = false;
    }
    return std::reduce(_forAverageFps.begin(), _forAverageFps.end()) / double(filled);
}

double FPSCalculator::Rounded(double value) const {
    // With two digits the unit is 100, so 59.947 becomes 5994.7, then 5995, then 59.95.
    const double unit = std::pow(10., _roundDigits);
    return Round(value * unit) / unit;
}

void FPSCalculator::DrawValue(ui::TextMesh& label, std::string_view header, double value) const {
    using namespace SignalColors;
    label.SetText(Format(GameData::Instance ? GameData::Instance->cultureInfo : Culture(), "{0}: {1}", header, value));
    // With thresholds of 25 and 30, a rate of 24.9 is red, 25 yellow and 30 green.
    label.SetColor(value < _lowFPSThreshold ? RED : value < _normalFPSThreshold ? YELLOW : GREEN);
}

void FPSCalculator::TurnCameraOff() {
    // A repeated request leaves the running toggle and its rhythm alone.
    if (!IsCalling(On<&FPSCalculator::TurnCamera>(this)))
        CallRepeatedly(On<&FPSCalculator::TurnCamera>(this), 0, BLINK_SECONDS);
}

void FPSCalculator::TurnCamera() {
    if (auto* canvas = Scenes::Current().Root().GetBelow<ui::Canvas>()) canvas->SetEnabled(!canvas->IsEnabled());
}
