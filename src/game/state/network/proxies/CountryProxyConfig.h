#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Network::Proxy {

/// The reverse-proxy address of one game server.
struct ReverseProxyMapping {
    std::string ServerShortId;
    std::string EndpointWeb;
};

/// The proxy address of one region of the open-source game server.
struct NakamaProxyMapping {
    std::string RegionId;
    std::string EndpointUrl;
};

/// The proxies that serve the players of one country. An empty address is none.
class CountryProxyConfig {
public:
    using Addresses = engine::OrderedMap<std::string, std::string>;

    CountryProxyConfig() = default;
    /// Ignores a mapping with an empty id or address. Of two mappings with the same id, the last counts.
    CountryProxyConfig(std::string profileServerProxyUrl, std::string photonProxyUrl,
                       const std::vector<ReverseProxyMapping>& reverseProxies,
                       const std::vector<NakamaProxyMapping>& nakamaProxyEndpoints);

    /// The forward proxy for game-server requests. It may hold a password.
    const std::string& ProfileServerProxyUrl() const { return _profileServerProxyUrl; }
    const std::string& PhotonProxyUrl() const { return _photonProxyUrl; }
    /// By server id.
    const Addresses& ReverseProxies() const { return _reverseProxies; }
    /// By region id.
    const Addresses& NakamaProxyEndpoints() const { return _nakamaProxyEndpoints; }

private:
    std::string _profileServerProxyUrl;
    std::string _photonProxyUrl;
    Addresses _reverseProxies;
    Addresses _nakamaProxyEndpoints;
};

/// By country code, as it is written.
using ProxyConfigs = engine::OrderedMap<std::string, CountryProxyConfig>;

}  // namespace Novaru::Core::Network::Proxy
