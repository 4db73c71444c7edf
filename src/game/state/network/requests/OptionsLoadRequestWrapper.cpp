#include "game/state/network/requests/OptionsLoadRequestWrapper.h"

#include "engine/network/Http.h"
#include "game/common/localization/Localizer.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/project/IAlerts.h"
#include "game/state/project/Project.h"
#include "platform/Build.h"

namespace Novaru::Core::Network::ServerSystem {

using namespace engine;
using namespace Exceptions;
using Analysis::Log;

namespace {

std::string Localized(std::string_view key) { return Localizer::Instance->GetText(key); }

}  // namespace

bool OptionsLoadRequestWrapper::IsApple() { return platform::Build().IsApple(); }

Task<std::optional<NetworkResponse>> OptionsLoadRequestWrapper::ReceiveServerDataAsyncWithRetry(CancelToken token) {
    const Finally endFirstTry([this] { _firstTry = false; });
    _failure.Cancel();
    const bool isSecondAttemptAllowed = CanTunnel();

    LoadResult result = co_await ReceiveServerDataAsync(token);
    const auto isOpen = [&result] { return !result.response && !result.mustStop; };
    if (isOpen() && isSecondAttemptAllowed && _networkProxy->IsEnabled() && !_networkProxy->UserChoice())
        result = co_await ReceiveServerDataAsync(token);
    if (isOpen()) GiveUp();
    co_return std::move(result.response);
}

Task<OptionsLoadRequestWrapper::LoadResult> OptionsLoadRequestWrapper::ReceiveServerDataAsync(
    CancelToken externalToken) {
    ShowLoadingIndicator(true, "Connecting to server...");
    const auto [request, commonTimeout] = NetworkProcessorEx::CreateRequestOptionsLoad(
        *_networkProcessor, engine::NameOf(ProjectLayer::Project::CurrentGame()), _firstTry);

    _receiveCts.Cancel();
    _receiveCts.CancelWith(externalToken);
    const CancelToken load = _receiveCts.Token();
    CancelLoadAfter(commonTimeout + DELTA_COMMON_TIMEOUT, load);
    try {
        co_return LoadResult{co_await _networkProcessor->EnqueueRequestBase(request, load)};
    } catch (const Cancelled&) {
        externalToken.ThrowIfCancelled();
        // Without a time-out, the game is ending or a newer load has replaced this one.
        co_return _hasTimedOut ? OnConnectionFailed("Cancelled: Common timeout") : LoadResult{.mustStop = true};
    } catch (const std::exception&) {
        co_return OnLoadFailed();
    }
}

Flow OptionsLoadRequestWrapper::CancelLoadAfter(float seconds, CancelToken) {
    _hasTimedOut = false;
    co_await Seconds(seconds);
    _hasTimedOut = true;
    _receiveCts.Cancel();
}

/// Called in the catch block of a failed load.
OptionsLoadRequestWrapper::LoadResult OptionsLoadRequestWrapper::OnLoadFailed() {
    try {
        throw;
    } catch (const HttpRequestError& failure) {
        return OnConnectionFailed(fmt::format("HttpRequestError: {}", failure.what()));
    } catch (const HttpTransferAborted& failure) {
        return OnConnectionFailed(fmt::format("HttpTransferAborted: {}", failure.what()));
    } catch (const HttpException& failure) {
        Log::Error(this, fmt::format("HttpException {}; ", failure.HttpCode()), NetworkLog::OPTIONS);
        if (failure.HttpCode() == HttpStatus::TOO_MANY_REQUESTS) {
            CriticalError(Localized("TooManyNewAccounts"));
            return {.mustStop = true};
        }
        if (failure.HttpCode() == HttpStatus::BAD_GATEWAY || failure.HttpCode() == HttpStatus::SERVICE_UNAVAILABLE)
            CriticalError(Localized("ServerUnavailable"));
        return {};
    } catch (const PlayerBannedException& ban) {
        ShowPlayerBannedWindow(ban);
        return {.mustStop = true};
    } catch (const ServerDeploying&) {
        const std::string text = Localized("ServerDeploy");
        CriticalError(text.empty() ? "Deploy" : text);
        return {.mustStop = true};
    } catch (const std::exception&) {
        CriticalError(Localized("ServerUnavailable"));
        return {};
    }
}

OptionsLoadRequestWrapper::LoadResult OptionsLoadRequestWrapper::OnConnectionFailed(const std::string& warning) {
    if (IsDestroyed() || Runtime::Current().IsQuitting()) return {.mustStop = true};
    Log::Warning(this, warning, NetworkLog::OPTIONS);
    return {.mustStop = RequestCancel()};
}

bool OptionsLoadRequestWrapper::RequestCancel() {
    const bool canTunnel = CanTunnel();
    if (canTunnel) _networkProxy->Update({.isAutomaticallyEnabled = true});
    else GiveUp();
    return !canTunnel;
}

bool OptionsLoadRequestWrapper::CanTunnel() const {
    return _networkProxy->IsAutoTunnelAllowed() && !_networkProxy->UserChoice() && !_networkProxy->IsEnabled();
}

void OptionsLoadRequestWrapper::GiveUp() {
    IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, Localized("MB_CannotConnectToServer"), {},
                                   _failure.Token());
    _appInitial->AddFlags(AppInitialFlags::OptionsLoadFail);
}

}  // namespace Novaru::Core::Network::ServerSystem
