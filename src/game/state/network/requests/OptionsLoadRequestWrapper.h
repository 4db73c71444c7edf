#pragma once
#include <optional>
#include <string>

#include "engine/Engine.h"
#include "game/state/network/Services.h"
#include "game/state/network/requests/Exceptions.h"
#include "game/state/network/requests/NetworkResponse.h"

namespace Novaru::Core::Network::ServerSystem {

class INetworkProcessor;

/// Fetches the options under an overall time limit, and shows the player what went wrong if that fails.
class OptionsLoadRequestWrapper : public engine::Service {
public:
    /// How one load ended.
    struct LoadResult {
        std::optional<NetworkResponse> response = {};
        bool mustStop = false;  ///< no second attempt may follow
    };

    engine::Callback<const std::string&> CriticalError;
    engine::Callback<const Exceptions::PlayerBannedException&> ShowPlayerBannedWindow;
    engine::Callback<bool, const std::string&> ShowLoadingIndicator;

    static bool IsApple();

    /// Returns the answer, or none after telling the player of a failure. Throws only the token's cancellation.
    engine::Task<std::optional<NetworkResponse>> ReceiveServerDataAsyncWithRetry(engine::CancelToken token);
    engine::Task<LoadResult> ReceiveServerDataAsync(engine::CancelToken externalToken);
    /// Called after a connection failure. Switches the proxy on if allowed, otherwise gives up. True if it gave up.
    bool RequestCancel();

private:
    static constexpr float DELTA_COMMON_TIMEOUT = 5;

    bool CanTunnel() const;
    engine::Flow CancelLoadAfter(float seconds, engine::CancelToken load);
    LoadResult OnLoadFailed();
    LoadResult OnConnectionFailed(const std::string& warning);
    void GiveUp();

    engine::Inject<INetworkProcessor> _networkProcessor;
    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<AppInitial> _appInitial;
    bool _firstTry = true;
    bool _hasTimedOut = false;
    engine::CancelSource _receiveCts;
    engine::CancelSource _failure;  // takes its message away when the next load begins
};

}  // namespace Novaru::Core::Network::ServerSystem
