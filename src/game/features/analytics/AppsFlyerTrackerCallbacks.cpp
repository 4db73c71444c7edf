/*
 * Receives the attribution kit's callbacks and passes the conversion data to the game server until
 * one sending succeeds. The data is only held in memory when it arrives; a hangar or profile
 * message starts the sending. Data that arrives after those messages therefore waits for the next
 * one.
 */
#include "game/features/analytics/AppsFlyerTrackerCallbacks.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(AppsFlyerTrackerCallbacks);

namespace {
constexpr const char* CONVERSION_SENT_PREFS_KEY = "AF_CONVERSION_SENT";
}

void AppsFlyerTrackerCallbacks::OnInjected() {
    // Either message may come first or come repeatedly; ProfileLoaded itself decides whether there
    // is anything to do.
    const auto report = On<&AppsFlyerTrackerCallbacks::ProfileLoaded>(this);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(report);
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(report);
}

void AppsFlyerTrackerCallbacks::onConversionDataSuccess(const std::string& data) {
    _kit->Log("onConversionDataSuccess", data);
    _conversionData = data;
}

void AppsFlyerTrackerCallbacks::onConversionDataFail(const std::string& error) {
    _kit->Log("onConversionDataFail", error);
}

void AppsFlyerTrackerCallbacks::onAppOpenAttribution(const std::string& attributionData) {
    _kit->Log("onAppOpenAttribution", attributionData);
}

void AppsFlyerTrackerCallbacks::onAppOpenAttributionFailure(const std::string& error) {
    _kit->Log("onAppOpenAttributionFailure", error);
}

engine::Flow AppsFlyerTrackerCallbacks::ProfileLoaded() {
    const bool isReported = engine::Preferences::Current().GetInt(CONVERSION_SENT_PREFS_KEY) == 1;
    // While the request is awaited, another message can start this method again, and the flag in
    // memory stops that second run. The stored preference stops repeats after a restart.
    if (_networkTransferInProgress || isReported || _conversionData.empty()) co_return;

    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/appsflyer/conversion");
    request.AddField("conversionData", _conversionData);
    // Set before publishing and before the wait, so that a run started during either finds it.
    _networkTransferInProgress = true;
    _messageBrokerGlobal->Publish(AppInstalledMessage{});
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    // Cleared before the answer is checked, so that after a failure the next message can try
    // again.
    _networkTransferInProgress = false;
    if (!answer)
        co_return Novaru::Core::Analysis::Log::Error("AppsFlyerTrackerCallbacks: error while sending conversion data.");
    // Stored only after an answer, since the mark ends all further attempts.
    engine::Preferences::Current().SetInt(CONVERSION_SENT_PREFS_KEY, 1);
    engine::Preferences::Current().Save();
}
