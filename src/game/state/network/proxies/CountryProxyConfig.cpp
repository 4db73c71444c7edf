#include "game/state/network/proxies/CountryProxyConfig.h"

#include "engine/network/Uri.h"

namespace Novaru::Core::Network::Proxy {

namespace {
void AddIfWhole(CountryProxyConfig::Addresses& addresses, const std::string& id, const std::string& address) {
    if (!id.empty() && !address.empty()) addresses.Set(id, address);
}
}  // namespace

CountryProxyConfig::CountryProxyConfig(std::string profileServerProxyUrl, std::string photonProxyUrl,
                                       const std::vector<ReverseProxyMapping>& reverseProxies,
                                       const std::vector<NakamaProxyMapping>& nakamaProxyEndpoints)
    : _profileServerProxyUrl(std::move(profileServerProxyUrl)), _photonProxyUrl(std::move(photonProxyUrl)) {
    for (const auto& [serverId, endpoint] : reverseProxies)
        AddIfWhole(_reverseProxies, serverId, engine::WithoutTrailingSlashes(endpoint));
    for (const auto& [regionId, endpoint] : nakamaProxyEndpoints) AddIfWhole(_nakamaProxyEndpoints, regionId, endpoint);
}

}  // namespace Novaru::Core::Network::Proxy
