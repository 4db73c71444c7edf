#include "game/features/hangar/wheel/WheelView.h"

using engine::LogError;
using engine::LogWarning;

COMPONENT(WheelView);

namespace {
constexpr double VIEW_CHECK_INTERVAL = 0.1;
constexpr int MAX_VIEW_CHECKS = 50, VIEW_CHECKS_PER_WARNING = 10;
}  // namespace

void WheelView::OnStart() {
    Guarded("Start", [this] { Prepare(); });
    WaitForData();
}

engine::Flow WheelView::WaitForData() {
    if (!WheelOfFortuneData::Instance)
        LogWarning("[{}] WheelOfFortuneData.Instance is null, delaying initialization", _name);
    for (int attempt = 1; !WheelOfFortuneData::Instance; ++attempt) {
        if (attempt > MAX_VIEW_CHECKS)
            co_return LogError("[{}] WheelOfFortuneData.Instance failed to initialize after 5 seconds", _name);
        co_await engine::Seconds(VIEW_CHECK_INTERVAL);
        if (attempt % VIEW_CHECKS_PER_WARNING == 0)
            LogWarning("[{}] Waiting for WheelOfFortuneData.Instance... attempt {}", _name, attempt);
    }
    Guarded("Start", [this] { Subscribe(*WheelOfFortuneData::Instance); });
}

void WheelView::Guarded(std::string_view step, const std::function<void()>& action) const {
    try {
        action();
    } catch (const std::exception& failure) {
        LogError("[{}] Error in {}: {}", _name, step, failure.what());
    }
}

bool WheelView::Has(bool isFieldSet, std::string_view field, std::string_view step) const {
    if (WheelOfFortuneData::Instance && isFieldSet) return true;
    LogWarning("[{}] WheelOfFortuneData.Instance {}is null in {}", _name,
               field.empty() ? "" : fmt::format("or {} ", field), step);
    return false;
}
