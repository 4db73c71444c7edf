#include "platform/analytics/StandInAnalyticsKit.h"

#include "platform/Setting.h"

namespace platform {

using engine::Json;

engine::Task<DependencyStatus> StandInAnalyticsKit::CheckAndFixDependencies() {
    _calls.Note("checkDependencies");
    co_await engine::NextFrame();
    auto status = DependencyStatus::Available;
    LayOver(status, "analytics", "status");
    co_return status;
}

void StandInAnalyticsKit::SetCollectionEnabled(bool isEnabled) {
    _calls.Note("setCollectionEnabled", {{"isEnabled", isEnabled}});
}

void StandInAnalyticsKit::SetSessionTimeout(double seconds) {
    _calls.Note("setSessionTimeout", {{"seconds", seconds}});
}

void StandInAnalyticsKit::SetUserProperty(std::string_view name, std::string_view value) {
    _calls.Note("setUserProperty", {{"name", name}, {"value", value}});
}

void StandInAnalyticsKit::LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
    Json values = Json::Object();
    for (const AnalyticsParameter& parameter : parameters)
        values.Set(parameter.name, std::visit([](const auto& value) { return Json(value); }, parameter.value));
    _calls.Note("logEvent", {{"name", name}, {"parameters", values}});
}

}  // namespace platform
