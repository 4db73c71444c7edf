/*
 * Guards the region list with a mutex. Reads return copies, which stay valid when another thread
 * replaces the list.
 */
#include "realtime/NakamaSettings.h"

#include <fmt/format.h>

#include "engine/network/SocketAddress.h"

namespace Nakama::Realtime {

std::string NakamaServer::ToString() const {
    return fmt::format("{}://{}:{}", Scheme(), engine::HostInUrl(Host), Port);
}

std::vector<NakamaRegion> NakamaSettings::MasterServers() const {
    const std::scoped_lock lock(_masterServersLock);
    return _masterServers;
}

void NakamaSettings::SetMasterServers(std::vector<NakamaRegion> regions) {
    const std::scoped_lock lock(_masterServersLock);
    _masterServers = std::move(regions);
}

std::optional<NakamaServer> NakamaSettings::GetServerByRegion(std::string_view region) const {
    const std::scoped_lock lock(_masterServersLock);
    for (const NakamaRegion& entry : _masterServers)
        if (region.empty() || entry.Region == region) return entry.Server;
    return {};
}

}  // namespace Nakama::Realtime
