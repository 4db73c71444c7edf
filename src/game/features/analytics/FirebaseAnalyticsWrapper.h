#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class AnalyticsEventParameters;
class ProfileInfo;
namespace Novaru::Core::Network {
class ServersList;
}
namespace platform {
class AnalyticsKit;
class CrashReports;
struct AnalyticsParameter;
}  // namespace platform

/// Sends events to the analytics service, and adds the player's data to crash reports. Until the run's first hangar has
/// started, events are dropped.
class FirebaseAnalyticsWrapper : public engine::Service {
public:
    static void LogEvent(const AnalyticsEventParameters& event);
    static void LogTiming(std::string_view eventName, std::int64_t timingValue);
    static void Purchase(std::string_view currency, double value, std::string_view shipping,
                         std::string_view transactionId);
    static void EarnVirtualCurrency(std::string_view virtualCurrencyName, std::uint64_t value);
    static void SpendVirtualCurrency(std::string_view itemName, std::string_view virtualCurrencyName, double value);

protected:
    void Initialize() override;

private:
    engine::Flow Start();
    void OnHangarStarted();
    void SetUserProperties();
    void SetCrashReportData();
    static void Send(std::string_view name, const std::vector<platform::AnalyticsParameter>& parameters);

    static inline engine::Ref<FirebaseAnalyticsWrapper> _ready;  // empty until events can be sent

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
    engine::Inject<platform::AnalyticsKit> _analytics;
    engine::Inject<platform::CrashReports> _crashReports;
    engine::Subscriptions _subscription;
};
