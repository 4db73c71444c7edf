#pragma once
#include "game/state/network/Services.h"
#include "game/state/network/sync/ISyncService.h"

namespace Novaru::Core::Network::Nakama {

using ::Nakama::Realtime::NakamaRegion;

/// The selected back end, and the regions of the open-source one.
struct NetworkNakama {
    Sync::SyncBackend CurrentBackend = Sync::SyncBackend::Photon;
    std::vector<NakamaRegion> Regions;
    std::string DefaultServerKey;            ///< for a region that names none
    std::vector<NakamaRegion> ProxyRegions;  ///< the same regions as the player's proxies reach them
};

/// Keeps the realtime client's back end and master servers in step with the servers list and the proxy.
class NetworkNakamaService : public engine::Service {
public:
    explicit NetworkNakamaService(NetworkNakama networkNakama);

    void SetNetworkBackend(Sync::SyncBackend backend);
    /// Replaces the known regions; an empty list keeps them.
    void SetNakamaRegions(std::vector<NakamaRegion> regions);

protected:
    void Initialize() override;

private:
    void FillInServerKeys();
    void UpdateProxyRegions();
    NakamaRegion ThroughProxy(const NakamaRegion& region) const;
    void ApplyMasterServers();

    NetworkNakama _networkNakama;
    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Sync::ISyncService> _syncService;
};

}  // namespace Novaru::Core::Network::Nakama
