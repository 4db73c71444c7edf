#pragma once
#include "game/state/network/proxies/CountryProxyConfig.h"
#include "game/state/network/servers/ServerInfo.h"
#include "game/state/network/sync/ISyncService.h"

namespace Novaru::Core::Network {

using NakamaRegions = std::vector<::Nakama::Realtime::NakamaRegion>;

/// The content of a servers list.
struct ServersListDocument {
    ServerInfos Servers;
    Proxy::ProxyConfigs ProxyConfig;
    std::optional<Network::NakamaRegions> NakamaRegions;  ///< none: the known ones stay
    std::optional<Sync::SyncBackend> NetworkBackend;      ///< none: the back end stays
    bool IsAutoTunnelAllowed = false;
    bool IsUseReverseProxies = false;
};

/// Reads the servers list. A member that is missing or of the wrong type takes its default.
namespace ServersListParser {

/// Throws only for a text that is no JSON object.
ServersListDocument ParseJson(std::string_view json, bool isAutoTunnelAllowed, bool isUseReverseProxies);

std::shared_ptr<ServerInfo> ParseServer(const engine::Json& entry);
ServerInfos GetServersList(const engine::Json& root);
Proxy::ProxyConfigs ParseProxyConfigs(const engine::Json& root);
std::optional<NakamaRegions> ParseNakamaConfig(const engine::Json& root);
std::optional<Sync::SyncBackend> ParseNetworkBackend(const engine::Json& root);

}  // namespace ServersListParser
}  // namespace Novaru::Core::Network
