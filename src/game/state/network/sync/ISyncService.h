#pragma once
#include "engine/Engine.h"
#include "realtime/NakamaSettings.h"

namespace Novaru::Core::Network::Sync {

/// The back end that carries the battles: the hosted realtime service, or the open-source game server.
NAMED_ENUM(SyncBackend, std::int32_t, Unknown = -1, Photon = 0, Nakama = 1);

/// The choice of the realtime back end, and the master servers of the open-source one.
class ISyncService {
public:
    virtual SyncBackend NetworkBackend() const = 0;
    /// Throws for anything but the two back ends. While connected, the change waits for the disconnect.
    virtual void SetNetworkBackend(SyncBackend value) = 0;
    virtual void SetMasterServers(std::vector<::Nakama::Realtime::NakamaRegion> regions) = 0;
    virtual std::vector<::Nakama::Realtime::NakamaRegion> NakamaMasterServers() const = 0;

protected:
    ~ISyncService() = default;
};

}  // namespace Novaru::Core::Network::Sync
