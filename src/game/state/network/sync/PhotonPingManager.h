#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

namespace realtime {
class RegionHandler;
}

/// A region of the realtime service and its round trip in milliseconds.
struct NetworkRegionRealtime {
    std::string ToString() const { return fmt::format("{} rtt: {}", Code, Ping); }

    std::string Code;
    int Ping = 0;
};

namespace Novaru::Core::Network {

/// Measures the realtime service's regions over a short connection: Enable, GetPingsOfRegions, Disable.
class PhotonPingManager : public engine::Service {
public:
    using Pings = std::optional<std::vector<NetworkRegionRealtime>>;

    void Enable();
    /// None if the token is cancelled or the connection is lost first, and if there are no regions.
    engine::Task<Pings> GetPingsOfRegions(engine::CancelToken token);
    /// Leaves the client clean for a battle's own connection.
    engine::Task<> Disable();
    bool IsDisconnected() const;

protected:
    void OnInjected() override;
    void Dispose() override;

private:
    void OnRegionListReceived(const std::shared_ptr<realtime::RegionHandler>& handler) { _regionHandler = handler; }
    engine::Task<Pings> Measure(engine::CancelToken token);

    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Sync::ISyncService> _syncService;
    engine::Inject<realtime::Client> _client;
    std::shared_ptr<realtime::RegionHandler> _regionHandler;
    engine::Subscription _regionLists;
    engine::CancelSource _cts;
};

}  // namespace Novaru::Core::Network
