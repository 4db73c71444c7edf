#pragma once
#include "engine/Engine.h"
#include "engine/async/Task.h"

namespace platform {

/// Whether the analytics service can work on this device, or the reason why not.
NAMED_ENUM(DependencyStatus, int, Available, Missing, Disabled, Outdated);

/// A value that belongs to an event.
struct AnalyticsParameter {
    std::string name;
    std::variant<std::string, double, std::int64_t> value;
};

/// The SDK of the analytics service.
class AnalyticsKit {
public:
    virtual engine::Task<DependencyStatus> CheckAndFixDependencies() = 0;
    virtual void SetCollectionEnabled(bool isEnabled) = 0;
    virtual void SetSessionTimeout(double seconds) = 0;
    virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
    virtual void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) = 0;

protected:
    ~AnalyticsKit() = default;
};

}  // namespace platform
