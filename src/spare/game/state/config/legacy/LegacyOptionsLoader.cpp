/*
 * Loads the game's options from the server, with a cached answer as the way out.
 * ReceiveServerDataLegacy_Async runs the attempts: check the server, send a request, then either
 * judge and process the answer or ping, wait and try again. An accepted answer is cached, parsed
 * on a worker and given to the processor, after which the data is announced. FallBackToCache
 * serves the server check, the last failed attempt and a processing error; where it finds nothing,
 * its caller opens a dialog.
 */
#include "game/state/config/legacy/LegacyOptionsLoader.h"

#include "engine/network/Http.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsCache.h"
#include "game/state/config/loading/OptionsProcessor.h"
#include "game/state/network/legacy/Manager.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"
#include "platform/Device.h"

using engine::CancelToken;
using engine::Format;
using engine::LogError;
using engine::LogInfo;
using engine::LogWarning;
using engine::Task;
using Http::Manager;
using Novaru::Core::Analysis::Log;
using Novaru::Http::Error;
using platform::Reachability;

namespace {

constexpr int AVAILABILITY_TIMEOUT = 15;
constexpr int PING_TIMEOUT = 5;
constexpr int LONGEST_BACK_OFF = 15;

std::string_view NetworkName() {
    switch (platform::Device().reachability) {
        case Reachability::NotReachable: return "No network";
        case Reachability::Carrier: return "Mobile (3G/4G/5G)";
        case Reachability::LocalNetwork: return "WiFi/LAN";
    }
    return "Unknown";
}

std::string UserAgent() { return "Vantorra/" + GameData::GetBundleVersion(); }

// Sends a HEAD request, which asks for no body. The address is taken by value because the
// coroutine still needs it after its caller's temporaries are gone.
Task<bool> PingServer(std::string address, CancelToken token) {
    engine::HttpRequest request = engine::HttpRequest::Head(std::move(address));
    request.timeout = PING_TIMEOUT;
    request.headers.Set("Connection", "keep-alive");
    request.headers.Set("User-Agent", UserAgent());
    const engine::HttpResponse response = co_await engine::SendWebRequest(request, token);
    // Status 405 counts too: a server that refuses the HEAD method is nevertheless up and
    // answering.
    const bool hasAnswered =
        response.status == engine::HttpStatus::OK || response.status == engine::HttpStatus::METHOD_NOT_ALLOWED;
    if (response.IsConnectionFailure()) LogWarning("[GameData] Ping failed: {}", response.error);
    else engine::LogLine(Format("[GameData] Ping result: {0} (Response: {1})", hasAnswered, response.status));
    co_return hasAnswered;
}

Task<JsonPrefs> ParseJsonInBackground(std::string text, CancelToken) {
    try {
        // Parsing happens on a worker so that a large answer does not hold up the calling thread.
        co_return JsonPrefs(co_await engine::OnWorker([text = std::move(text)] { return engine::Json::Parse(text); }));
    } catch (const std::exception& failure) {
        Log::Error(std::string("JSON parsing failed: ") + failure.what());
        // Thrown on so that Process can turn to the cache.
        throw;
    }
}

/// What a server that is down for maintenance has to say; empty if it says nothing.
std::string MaintenanceNotice(const Http::Response& response) {
    if (response.HttpStatusCode() != engine::HttpStatus::SERVICE_UNAVAILABLE) return {};
    // The size is checked before parsing, so an oversized body is never parsed here.
    if (response.Text().size() > engine::MAX_UNSIGNED_ANSWER_SIZE) return {};
    const JsonPrefs body(engine::Json::TryParse(response.Text()).value_or(nullptr));
    // A notice needs status 0 and an error of at least 1. A missing status reads as -1, so a body
    // without one gives no notice.
    return body.ValueInt("status", -1) == 0 && body.ValueInt("error") >= 1 ? body.ValueString("message") : "";
}

}  // namespace

// The loop ends by a return: when the server check fails, when an answer is final, or after
// MAX_ATTEMPTS. A cancelled send leaves by its exception instead. The callback tryAgain is not
// called here, just handed on to the network error dialog.
Task<> LegacyOptionsLoader::ReceiveServerDataLegacy_Async(engine::Callback<> tryAgain, CancelToken token) {
    _gameData->timeGettingError = true;
    co_await _profileInfo->Load_Async();

    for (int attempt = 1;; ++attempt) {
        LogInfo("[GameData] Network type: {}", NetworkName());
        _dialogs->ShowLoadingIndicator(true, attempt == 1
                                                 ? LoadDialogs::CONNECTING
                                                 : Format("Retrying connection... ({0}/{1})", attempt, MAX_ATTEMPTS));
        if (!co_await EnsureServerAvailable(tryAgain, token)) co_return;

        // Each attempt gets a request of its own, because the timeout depends on the attempt's
        // number.
        const engine::Owned<Http::Request> request = CreateRequest(attempt);
        if (co_await Send(request.AsRef(), attempt, token)) {
            // A refusal ends the load as well, since CheckAnswer has already shown its dialog.
            if (CheckAnswer(request->GetResponse())) co_await Process(request->GetResponse().Text(), token);
            co_return;
        }
        // Tested before the pings and the wait, so the last failure goes straight to the cache or
        // the dialog.
        if (attempt == MAX_ATTEMPTS) co_return GiveUp(request->Result().error, tryAgain);
        co_await PrepareNextAttempt(attempt, token);
    }
}

engine::Json LegacyOptionsLoader::CollectSystemInfo() {
    engine::Json info = Novaru::Core::Network::ServerSystem::NetworkProcessorEx::CollectSystemInfo();
    // The device's name is taken out before the information goes into the request's form.
    info.Remove("deviceName");
    return info;
}

/// False: the load is over, with the cache or with a dialog.
Task<bool> LegacyOptionsLoader::EnsureServerAvailable(engine::Callback<> tryAgain, CancelToken token) {
    // Apple builds go straight to the request; PerformPingChecks makes the same exception.
    if (platform::Build().IsApple()) {
        LogInfo("[GameData] iOS/Mac platform - skipping server availability check");
        co_return true;
    }
    try {
        const std::string address = Manager::CurrentServer();
        if (co_await Manager::CheckServerAvailability(address, AVAILABILITY_TIMEOUT, token)) co_return true;
        LogWarning("[GameData] Server {} is not available. Trying to use cached data.", address);
        // A cached answer also returns false: the data has been announced, so no request must
        // follow.
        if (FallBackToCache("Server is currently unavailable. Using cached game data.", "server unavailability."))
            co_return false;
        LogError("[GameData] Server unavailable and no valid cache found.");
        _dialogs->ShowNetworkErrorDialog(tryAgain);
    } catch (const std::exception& failure) {
        Log::Exception(failure);
        _dialogs->ShowConnectionError();
    }
    co_return false;
}

engine::Owned<Http::Request> LegacyOptionsLoader::CreateRequest(int attempt) const {
    engine::Owned<Http::Request> request = Manager::Instance->CreateRequest("/options/load");
    request->Form().AddField("SystemInfo", CollectSystemInfo().ToText());

    // The timeout grows by 10 seconds an attempt, with a larger allowance for mobile networks. The
    // first attempt gets 15 seconds on WiFi and 30 on a carrier; the third gets 35 and 50.
    const int timeout = attempt * 10 + (platform::Device().reachability == Reachability::Carrier ? 20 : 5);
    LogInfo("[Network] Setting request timeout to {0}s (RAM: {1}MB, Network: {2}, Attempt: {3})", timeout,
            platform::Device().memoryMB, NetworkName(), attempt);
    engine::HttpRequest& webRequest = request->CreateEngineWebRequest();
    webRequest.timeout = timeout;
    webRequest.headers.Set("Connection", "keep-alive");
    webRequest.headers.Set("Accept-Encoding", "gzip, deflate");
    webRequest.headers.Set("User-Agent", fmt::format("{} {}", UserAgent(), engine::ENGINE_PRODUCT));
    return request;
}

/// True when the server has given an answer that another attempt would not change.
Task<bool> LegacyOptionsLoader::Send(engine::Ref<Http::Request> request, int attempt, CancelToken token) {
    try {
        co_await request->Send(token);
    } catch (const engine::Cancelled&) {
        LogWarning("[GameData] Request cancelled by user/system at attempt {0}", attempt);
        // Thrown on so that a cancellation ends the load instead of counting as a failed attempt.
        throw;
    }
    const engine::HttpResponse& result = request->Result();
    if (result.IsSuccess()) {
        LogInfo("[GameData] Successfully received server data at attempt {0}", attempt);
        co_return true;
    }
    LogError("{}", Format("[GameData] Connection attempt {0} failed: {1} | NetworkError: {2}", attempt, result.error,
                          request->GetResponse().IsNetworkError()));
    // Statuses 502 and 503 count as answers: CheckAnswer can tell the player what they mean. Other
    // failures return false and lead to another attempt.
    co_return result.status == engine::HttpStatus::BAD_GATEWAY ||
        result.status == engine::HttpStatus::SERVICE_UNAVAILABLE;
}

Task<> LegacyOptionsLoader::PrepareNextAttempt(int attempt, CancelToken token) {
    // The pings decide how to wait: a server that answers gets a short pause and a fresh start, a
    // silent one gets a growing delay.
    if (co_await PerformPingChecks(Manager::CurrentServer(), attempt, token)) {
        LogInfo("[GameData] Server ping successful. Reinitializing connection...");
        co_await engine::Seconds(1);
        co_return co_await FullReinitialization(token);
    }
    // The delay doubles with each attempt, 1, 2, 4 and 8 seconds, and the fifth would be 16 but is
    // held at 15.
    const double backOff = std::min(1 << (attempt - 1), LONGEST_BACK_OFF);
    LogInfo("[GameData] Server ping failed. Waiting {0:.1f} seconds before next retry.", backOff);
    co_await engine::Seconds(backOff);
}

Task<bool> LegacyOptionsLoader::PerformPingChecks(std::string address, int attempt, CancelToken token) {
    // Each delay in seconds comes before its ping, so three failures cost 5 seconds of waiting
    // plus the pings' own time, up to PING_TIMEOUT each.
    static constexpr std::pair<std::string_view, int> PINGS_WITH_DELAYS[] = {{"First", 1}, {"Second", 1}, {"Third", 3}};
    if (platform::Build().IsApple()) co_return true;
    LogInfo("[GameData] Starting ping checks for attempt {0}", attempt);
    _dialogs->ShowLoadingIndicator(true, "Checking server availability...");
    for (const auto& [ordinal, delay] : PINGS_WITH_DELAYS) {
        co_await engine::Seconds(delay);
        if (!co_await PingServer(address, token)) continue;
        LogInfo("[GameData] {} ping successful - server is available", ordinal);
        // One answered ping is enough; the remaining ones are skipped.
        co_return true;
    }
    LogWarning("[GameData] All ping attempts failed for attempt {0}", attempt);
    co_return false;
}

// Puts the load's state back to where an attempt expects it: no server data received, the time
// error set and the profile loaded again.
Task<> LegacyOptionsLoader::FullReinitialization(CancelToken) {
    try {
        LogInfo("[GameData] Starting full reinitialization...");
        _gameData->SetServerDataReceived(false);
        _gameData->timeGettingError = true;
        co_await _profileInfo->Load_Async();
        co_await engine::Seconds(0.5);
        LogInfo("[GameData] Full reinitialization completed");
    } catch (const std::exception& failure) {
        // The failure is logged and goes no further, so the next attempt still takes place.
        LogError("[GameData] Full reinitialization failed: {}", failure.what());
    }
}

// Ends the load after the last attempt. A usable cache lets the game go on; otherwise the player
// gets the dialog that holds tryAgain.
void LegacyOptionsLoader::GiveUp(const std::string& error, const engine::Callback<>& tryAgain) {
    LogWarning("[GameData] Max retries reached. Trying to load cached data due to: {}",
               error.empty() ? "Unknown network error" : error);
    if (FallBackToCache(LoadDialogs::USING_CACHE, "network failure.")) return;
    LogError("[GameData] Cache is not valid or failed to load. Asking user for further action.");
    _dialogs->ShowNetworkErrorDialog(tryAgain);
}

/// False: the answer is a refusal, and the player has been told.
bool LegacyOptionsLoader::CheckAnswer(const Http::Response& response) {
    if (!response.HaveErrors()) return true;
    // The order matters: the status 502 is judged first, then a maintenance notice, and only then
    // the error named in the answer. A 503 without a readable notice falls through to the later
    // cases.
    if (response.HttpStatusCode() == engine::HttpStatus::BAD_GATEWAY) {
        _dialogs->CriticalError(Localizer::Instance->GetText("ServerUnavailable"));
    } else if (const std::string notice = MaintenanceNotice(response); !notice.empty()) {
        _dialogs->CriticalError(notice);
    } else if (response.ServerError() == Error::PLAYER_BANNED) {
        const JsonPrefs& ban = response.Prefs();
        // The token in a ban answer is stored for the session and also handed to the window.
        _networkData->SetSessionToken(ban.ValueString("token"));
        _dialogs->ShowPlayerBannedWindow(
            {ban.ValueString("message"), ban.ValueInt("playerId", -1), ban.ValueString("token")});
    } else if (response.ServerError() == Error::INTERNAL_SERVER_DEPLOYING) {
        const std::string text = Localizer::Instance->GetText("ServerDeploy");
        // An empty translation would leave the dialog blank, so a fixed word stands in.
        _dialogs->CriticalError(text.empty() ? "Deploy" : text);
    } else {
        _dialogs->ShowConnectionError();
    }
    return false;
}

Task<> LegacyOptionsLoader::Process(std::string body, CancelToken token) {
    try {
        _dialogs->ShowLoadingIndicator(true, "Processing server data...");
        // Saved before parsing because the next step moves the text away.
        OptionsCache::SaveServerDataToCache(body);
        const JsonPrefs answer = co_await ParseJsonInBackground(std::move(body), token);
        // The older layer signs on with a token of its own, and takes none from an answer by itself.
        Manager::SetSessionToken(answer.ValueString("token"));
        // The data is announced only if the processor accepts the answer.
        if (co_await _processor->ProcessAnswer(answer, token)) _processor->AnnounceServerData();
    } catch (const std::exception& failure) {
        Manager::Instance->ReportException("GameData.ReceiveServerData", failure);
        LogError("[GameData] Exception while processing server data: {}", failure.what());
        // An exception from saving, parsing or processing ends up here. The cache is tried first,
        // and the critical error appears only when that fails too.
        if (FallBackToCache("Using cached game data due to processing error.",
                            Format("processing error: {0}", failure.what())))
            co_return;
        LogError("[GameData] No valid cache available after processing error. Showing critical error.");
        _dialogs->CriticalError(LoadDialogs::SERVER_DATA_ERROR);
    }
}

// Loads the cached answer through the reader and announces it just as a fresh one would be. The
// first text is for the player, the second for the log. On false nothing has been shown or
// announced, so the caller must inform the player.
bool LegacyOptionsLoader::FallBackToCache(std::string_view warning, std::string_view reason) {
    if (!OptionsCache::TryLoadCachedServerData(*_reader)) return false;
    LoadDialogs::ShowWarningMessage(warning);
    LogWarning("[GameData] Fallback to cache due to {}", reason);
    _processor->AnnounceServerData();
    return true;
}
