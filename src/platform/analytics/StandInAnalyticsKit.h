#pragma once
#include "platform/analytics/AnalyticsKit.h"
#include "platform/analytics/CallRecord.h"

namespace platform {

/// Keeps each call in `analytics.jsonl`, and sends nothing anywhere. The settings' "analytics" may name a "status" with
/// which the check of its dependencies fails.
class StandInAnalyticsKit : public engine::Service, public AnalyticsKit {
public:
    engine::Task<DependencyStatus> CheckAndFixDependencies() override;
    void SetCollectionEnabled(bool isEnabled) override;
    void SetSessionTimeout(double seconds) override;
    void SetUserProperty(std::string_view name, std::string_view value) override;
    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) override;

protected:
    void Dispose() override { _calls.Finish(); }

private:
    CallRecord _calls{"analytics.jsonl"};
};

}  // namespace platform
