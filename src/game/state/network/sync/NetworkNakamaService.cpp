#include "game/state/network/sync/NetworkNakamaService.h"

#include "engine/network/Uri.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"

namespace Novaru::Core::Network::Nakama {

using engine::Format;

namespace {
std::string Describe(const NakamaRegion& region) {
    return Format("{0}: {1}:{2}", region.Region, region.Server.Host, region.Server.Port);
}
}  // namespace

NetworkNakamaService::NetworkNakamaService(NetworkNakama networkNakama) : _networkNakama(std::move(networkNakama)) {
    FillInServerKeys();
}

void NetworkNakamaService::Initialize() {
    _networkProxy->IsEnabledRX().Subscribe(engine::On<&NetworkNakamaService::ApplyMasterServers>(this));
    SetNetworkBackend(_networkNakama.CurrentBackend);
}

void NetworkNakamaService::SetNetworkBackend(Sync::SyncBackend backend) {
    _networkNakama.CurrentBackend = backend;
    _syncService->SetNetworkBackend(backend);
    Log::Debug(this, Format("_syncService.NetworkBackend: {0}; ", _syncService->NetworkBackend()), NETWORK);
    ApplyMasterServers();
}

void NetworkNakamaService::SetNakamaRegions(std::vector<NakamaRegion> regions) {
    if (regions.empty()) Log::Warning(this, "New array nakamaRegions is empty!", NETWORK);
    else _networkNakama.Regions = std::move(regions);
    FillInServerKeys();
    Log::DebugArray(this, "Regions = ", _networkNakama.Regions, Describe, NETWORK);
    UpdateProxyRegions();
    ApplyMasterServers();
}

void NetworkNakamaService::FillInServerKeys() {
    for (NakamaRegion& region : _networkNakama.Regions)
        if (region.Server.ServerKey.empty()) region.Server.ServerKey = _networkNakama.DefaultServerKey;
}

void NetworkNakamaService::UpdateProxyRegions() {
    _networkNakama.ProxyRegions.clear();
    for (const NakamaRegion& region : _networkNakama.Regions)
        _networkNakama.ProxyRegions.push_back(ThroughProxy(region));
    Log::DebugArray(this, "ProxyRegions = ", _networkNakama.ProxyRegions, Describe, NETWORK);
}

NakamaRegion NetworkNakamaService::ThroughProxy(const NakamaRegion& region) const {
    const auto& config = _networkProxy->ActiveProxyConfig();
    const std::string* endpoint = config ? config->NakamaProxyEndpoints().Find(region.Region) : nullptr;
    if (!endpoint) return region;

    const auto url = engine::Uri::Parse(*endpoint);
    if (!url) {
        Log::Error(
            this,
            Format("Invalid Nakama proxy URL for region '{0}': {1}. Error: {2}", region.Region, *endpoint, url.error()),
            NETWORK);
        return region;
    }
    return {region.Region, {url->host, url->port, url->scheme == "https", region.Server.ServerKey}};
}

void NetworkNakamaService::ApplyMasterServers() {
    if (_networkNakama.CurrentBackend != Sync::SyncBackend::Nakama) return;
    const bool usesProxy = _networkProxy->IsEnabled() && !_networkNakama.ProxyRegions.empty();
    _syncService->SetMasterServers(usesProxy ? _networkNakama.ProxyRegions : _networkNakama.Regions);
    Log::DebugArray(this, Format("Update regions by '{0}'! MasterServers = ", usesProxy ? "ProxyRegions" : "Regions"),
                    _syncService->NakamaMasterServers(), Describe, NETWORK);
}

}  // namespace Novaru::Core::Network::Nakama
