#include "game/state/network/sync/PhotonPingManager.h"

#include "game/state/network/NetworkLog.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/network/sync/ISyncService.h"
#include "game/state/network/sync/PhotonEx.h"

namespace Novaru::Core::Network {

using namespace Ex::PhotonEx;
using realtime::ClientState;

void PhotonPingManager::OnInjected() { _client->settings.fixedRegion.clear(); }

void PhotonPingManager::Dispose() { _client->Disconnect(); }

bool PhotonPingManager::IsDisconnected() const {
    return _client->State() == ClientState::Disconnecting || _client->State() == ClientState::Disconnected;
}

void PhotonPingManager::Enable() {
    _regionLists = _client->onRegionListReceived.Add(engine::On<&PhotonPingManager::OnRegionListReceived>(this));
    ExApplyAppSettings(*_client);

    const auto proxyUrl = NetworkEx::ExTryGetPhotonProxyUrl(*_networkProxy);
    const bool usesProxy = proxyUrl && _syncService->NetworkBackend() == Sync::SyncBackend::Photon;
    if (usesProxy) ExApplyProxyServerAddress(*_client, *proxyUrl);
    else ExClearProxy(*_client);
    Log::Debug(
        this,
        engine::Format("AuthMode: {0}; ProxyServerAddress: {1}; ", _client->authMode, _client->proxyServerAddress),
        NETWORK);

    if (usesProxy) _client->ConnectToNameServer();
    else _client->ConnectToBestCloudServer();
}

engine::Task<PhotonPingManager::Pings> PhotonPingManager::GetPingsOfRegions(engine::CancelToken token) {
    _cts.Cancel();
    _cts.CancelWith(token);
    try {
        co_return co_await Measure(_cts.Token());
    } catch (const engine::Cancelled&) {
        co_return std::nullopt;
    }
}

engine::Task<PhotonPingManager::Pings> PhotonPingManager::Measure(engine::CancelToken) {
    const auto isLost = [this] { return !_client->IsConnected(); };
    co_await engine::Until([&] { return _regionHandler || isLost(); });
    if (isLost()) co_return std::nullopt;
    const auto handler = _regionHandler;
    handler->PingRegions();
    co_await engine::Until([handler] { return !handler->IsPinging(); });
    if (isLost()) co_return std::nullopt;  // some regions are not measured

    std::vector<NetworkRegionRealtime> regions;
    for (const realtime::Region& region : handler->EnabledRegions()) regions.push_back({region.code, region.ping});
    co_return regions.empty() ? std::nullopt : Pings(regions);
}

engine::Task<> PhotonPingManager::Disable() {
    _regionHandler = nullptr;
    _cts.Cancel();
    _regionLists.End();
    if (!IsDisconnected()) _client->Disconnect();
    co_await engine::Until([this] { return _client->State() != ClientState::Disconnecting; });
    ExClearSettings(*_client);
}

}  // namespace Novaru::Core::Network
