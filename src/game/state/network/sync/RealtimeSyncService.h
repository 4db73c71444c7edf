#pragma once
#include "game/state/network/Services.h"
#include "game/state/network/sync/ISyncService.h"

namespace Novaru::Core::Network::Sync {

/// Reads and writes the back-end choice in the realtime client; it has no state of its own.
class RealtimeSyncService : public engine::Service, public ISyncService {
public:
    SyncBackend NetworkBackend() const override;
    void SetNetworkBackend(SyncBackend value) override;
    void SetMasterServers(std::vector<::Nakama::Realtime::NakamaRegion> regions) override;
    std::vector<::Nakama::Realtime::NakamaRegion> NakamaMasterServers() const override;

private:
    engine::Inject<realtime::Client> _client;
};

}  // namespace Novaru::Core::Network::Sync
