#include "game/state/network/sync/RealtimeSyncService.h"

#include "realtime/Client.h"

namespace Novaru::Core::Network::Sync {

using ::Nakama::Realtime::NakamaRegion;
using realtime::Backend;

SyncBackend RealtimeSyncService::NetworkBackend() const {
    switch (_client->NetworkBackend()) {
        case Backend::Hosted: return SyncBackend::Photon;
        case Backend::OpenSource: return SyncBackend::Nakama;
    }
    return SyncBackend::Unknown;
}

void RealtimeSyncService::SetNetworkBackend(SyncBackend value) {
    switch (value) {
        case SyncBackend::Photon: return _client->SetNetworkBackend(Backend::Hosted);
        case SyncBackend::Nakama: return _client->SetNetworkBackend(Backend::OpenSource);
        case SyncBackend::Unknown: throw std::out_of_range("value");
    }
    throw std::invalid_argument("the value names no back end");
}

void RealtimeSyncService::SetMasterServers(std::vector<NakamaRegion> regions) {
    _client->nakamaSettings.SetMasterServers(std::move(regions));
}

std::vector<NakamaRegion> RealtimeSyncService::NakamaMasterServers() const {
    return _client->nakamaSettings.MasterServers();
}

}  // namespace Novaru::Core::Network::Sync
