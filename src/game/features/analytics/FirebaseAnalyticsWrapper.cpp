/*
 * Brings up Firebase in two stages and turns the game's events into named parameter lists. The
 * first stage checks the dependencies, switches on collection and crash reporting, and subscribes
 * to the hangar message. The second runs on that message, when it reads the profile and the
 * current server, and publishes the instance in `_ready`. The static logging methods all end in
 * Send(), which reaches the analytics kit through `_ready`, so callers need no instance and no
 * check of their own.
 */
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/analytics/AnalyticsEventParameters.h"
#include "game/state/config/GameData.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/CrashReports.h"
#include "platform/Device.h"
#include "platform/analytics/AnalyticsKit.h"

using Novaru::Core::Analysis::Log;
using platform::AnalyticsParameter;

namespace {
// 30 * 60 = 1800 seconds, which is half an hour.
constexpr double SESSION_TIMEOUT_SECONDS = 30 * 60;
}

// ---- the start

void FirebaseAnalyticsWrapper::Initialize() { Start(); }

// Initialize() starts this coroutine and does not wait for its result. If the dependencies are not
// available it ends before the subscription is made, so `_ready` stays empty and Send() goes on
// dropping events.
engine::Flow FirebaseAnalyticsWrapper::Start() {
    const auto status = co_await _analytics->CheckAndFixDependencies();
    if (status != platform::DependencyStatus::Available)
        co_return Log::Error(fmt::format("Could not resolve all Firebase dependencies: {}", engine::NameOf(status)));

    Log::Info(this, "Firebase ready to use");
    _analytics->SetCollectionEnabled(true);
    _analytics->SetSessionTimeout(SESSION_TIMEOUT_SECONDS);
    Log::Info(this, "Firebase Analytics ready to use");
    // Switched on before the hangar exists, so a crash during loading is reported too, but without
    // the user id and keys that SetCrashReportData() adds later.
    _crashReports->ReportUncaughtExceptionsAsFatal();
    Log::Info(this, "Firebase Crashlytics ready to use");
    _subscription.Add(_messageBrokerGlobal->Receive<Novaru::Global::Messages::AfterHangarInitMessage>().Subscribe(
        engine::On<&FirebaseAnalyticsWrapper::OnHangarStarted>(this)));
}

void FirebaseAnalyticsWrapper::OnHangarStarted() {
    // Ends the subscription at the first message, so that later hangar starts do not run this
    // setup again.
    _subscription.Clear();
    SetUserProperties();
    // Opens the way for events. It comes after the user properties, so that the first event sent
    // already finds them set.
    _ready = this;
    SetCrashReportData();
}

void FirebaseAnalyticsWrapper::SetUserProperties() {
    const platform::DeviceFacts& device = platform::Device();
    Log::Warning(this, fmt::format("Firebase CPU: {} GPU: {}_{} RAM: {} screen: {}x{}", device.processorType,
                                   device.graphicsDeviceName, device.graphicsMemoryMB, device.memoryMB,
                                   device.screenWidth, device.screenHeight));
    _analytics->SetUserProperty("CPU", device.processorType);
    // Name and memory share one property, joined by an underscore: a device "X" with 4096 MB gives
    // "X_4096".
    _analytics->SetUserProperty("GPU", fmt::format("{}_{}", device.graphicsDeviceName, device.graphicsMemoryMB));
    _analytics->SetUserProperty("RAM", std::to_string(device.memoryMB));
    _analytics->SetUserProperty("screen", fmt::format("{}x{}", device.screenWidth, device.screenHeight));
    // This is the level at the moment the hangar starts; a level gained afterwards does not update
    // the property here.
    _analytics->SetUserProperty("level", std::to_string(_profileInfo->Level()));
}

void FirebaseAnalyticsWrapper::SetCrashReportData() {
    const auto& server = _serversList->Current();
    // Without a current server the name is empty, and the report then shows "Unknown" as its
    // region.
    const std::string region = server ? server->Name() : "";
    _crashReports->SetUserId(std::to_string(_profileInfo->profileId));
    _crashReports->SetCustomKey("Nickname", _profileInfo->PlayerName());
    _crashReports->SetCustomKey("Region", region.empty() ? "Unknown" : region);
    _crashReports->SetCustomKey("Version", GameData::GetBundleVersion());
}

// ---- events

void FirebaseAnalyticsWrapper::Send(std::string_view name, const std::vector<AnalyticsParameter>& parameters) {
    // An empty reference means that the event is lost, not queued for later.
    if (_ready) _ready->_analytics->LogEvent(name, parameters);
}

void FirebaseAnalyticsWrapper::LogEvent(const AnalyticsEventParameters& event) {
    std::vector<AnalyticsParameter> parameters;
    // Parameters without text are left out, and so is a value of 0 below. An event whose value is
    // 0 therefore looks the same as one that has no value.
    for (const AEParameter& each : event.Parameters())
        if (!each.param.empty()) parameters.push_back({std::string(each.name), each.param});
    if (event.Value() != 0) parameters.push_back({AnalyticsEventParameters::VALUE_NAME, event.Value()});
    // The category serves as the event's name, with a general name in its place when it is empty.
    Send(event.GetCategory().empty() ? "custom_event" : event.GetCategory(), parameters);
}

void FirebaseAnalyticsWrapper::LogTiming(std::string_view eventName, std::int64_t timingValue) {
    Send(eventName, {{"timing", timingValue}});
}

void FirebaseAnalyticsWrapper::Purchase(std::string_view currency, double value, std::string_view shipping,
                                        std::string_view transactionId) {
    Send("purchase", {{"currency", std::string(currency)},
                      {"value", value},
                      {"shipping", std::string(shipping)},
                      {"transaction_id", std::string(transactionId)}});
}

void FirebaseAnalyticsWrapper::EarnVirtualCurrency(std::string_view virtualCurrencyName, std::uint64_t value) {
    // The kit gets a double, which holds whole numbers exactly up to 2^53; larger amounts are
    // rounded.
    Send("earn_virtual_currency",
         {{"virtual_currency_name", std::string(virtualCurrencyName)}, {"value", double(value)}});
}

void FirebaseAnalyticsWrapper::SpendVirtualCurrency(std::string_view itemName, std::string_view virtualCurrencyName,
                                                    double value) {
    Send("spend_virtual_currency", {{"item_name", std::string(itemName)},
                                    {"virtual_currency_name", std::string(virtualCurrencyName)},
                                    {"value", engine::ToText(value)}});
}
