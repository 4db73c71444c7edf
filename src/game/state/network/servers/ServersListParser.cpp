/*
 * Turns the text of a servers list into a ServersListDocument. ParseJson requires an object at the
 * root and then lets one function read each section, while ParseServer also serves the built-in
 * servers from the settings. Broken parts do not stop the reading: they take defaults, are
 * skipped, or leave an optional section empty so that the caller can tell it was not given.
 */
#include "game/state/network/servers/ServersListParser.h"

#include "engine/text/Strings.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Network::ServersListParser {

using namespace CollectionExtensions;
using engine::Json;

namespace {
std::string TextOf(const Json& object, std::string_view key) { return ExtractOrDefault<std::string>(object, key); }

Proxy::CountryProxyConfig ParseCountry(const Json& country) {
    std::vector<Proxy::ReverseProxyMapping> reverseProxies;
    // Mappings that are not objects are skipped, while a missing member of an object becomes an
    // empty string.
    for (const Json& mapping : country["reverseProxies"].Items())
        if (mapping.IsObject())
            reverseProxies.push_back({TextOf(mapping, "serverShortId"), TextOf(mapping, "endpointWeb")});

    std::vector<Proxy::NakamaProxyMapping> endpoints;
    // Kept in a local so that the object outlives the loop over its members.
    const Json endpointsByRegion = ExtractODictionary(country, "nakamaProxyEndpoints");
    for (const auto& [region, url] : endpointsByRegion.Members()) endpoints.push_back({region, url.StringOr("")});

    return {TextOf(country, "profileServerProxyUrl"), TextOf(country, "photonProxyUrl"), reverseProxies, endpoints};
}

::Nakama::Realtime::NakamaRegion ParseRegion(const Json& region) {
    return {TextOf(region, "id"),
            {.Host = TextOf(region, "host"),
             .Port = ExtractOrDefault(region, "port", 0),
             .Secure = ExtractOrDefault(region, "secure", false),
             .ServerKey = TextOf(region, "serverKey")}};
}
}  // namespace

ServersListDocument ParseJson(std::string_view json, bool isAutoTunnelAllowed, bool isUseReverseProxies) {
    const JsonPrefs reader(json);
    const Json root = reader.GetDataAsDictionary();
    // Checked before the sections are read, since they would otherwise all take defaults and yield
    // an empty list without any error.
    if (!root.IsObject()) throw engine::JsonError("the servers list is no JSON object");
    return {.Servers = GetServersList(root),
            .ProxyConfig = ParseProxyConfigs(root),
            .NakamaRegions = ParseNakamaConfig(root),
            .NetworkBackend = ParseNetworkBackend(root),
            .IsAutoTunnelAllowed = reader.ValueBool("proxyIsAutoTunnelEnabled", isAutoTunnelAllowed),
            .IsUseReverseProxies = reader.ValueBool("proxyIsUseReverseProxies", isUseReverseProxies)};
}

// Without an "isDebug" attribute the server counts as a normal one, which GetAvailableServers
// offers to players. Replacement data is not read here.
std::shared_ptr<ServerInfo> ParseServer(const Json& entry) {
    return std::make_shared<ServerInfo>(TextOf(entry, "name"), TextOf(entry, "id"),
                                        ExtractOrDefault(entry["attributes"], "isDebug", false),
                                        TextOf(entry, "endpointHttps"), TextOf(entry, "endpointWss"));
}

ServerInfos GetServersList(const Json& root) {
    ServerInfos servers;
    // Order and repeated ids are kept; FindServer then returns the first match.
    for (const Json& entry : root["profileServerList"].Items()) servers.push_back(ParseServer(entry));
    return servers;
}

Proxy::ProxyConfigs ParseProxyConfigs(const Json& root) {
    Proxy::ProxyConfigs configs;
    // A country whose value is not an object is left out instead of getting an empty
    // configuration.
    for (const auto& [code, country] : root["proxyConfig"].Members())
        if (country.IsObject()) configs.Set(code, ParseCountry(country));
    return configs;
}

std::optional<NakamaRegions> ParseNakamaConfig(const Json& root) {
    const Json& entries = root["nakamaConfig"]["regions"];
    // None and an empty list differ: without an array the result is none, whereas an empty array
    // gives a list with no regions.
    if (!entries.IsArray()) return {};
    NakamaRegions regions;
    for (const Json& entry : entries.Items())
        if (entry.IsObject()) regions.push_back(ParseRegion(entry));
    return regions;
}

std::optional<Sync::SyncBackend> ParseNetworkBackend(const Json& root) {
    const std::string name = TextOf(root, "networkBackend");
    if (name.empty()) return {};
    // "Nakama" and "NAKAMA" both select Nakama. Any other text that is not empty selects Photon,
    // so an unknown name is not treated as missing.
    return engine::EqualsIgnoringCase(name, "nakama") ? Sync::SyncBackend::Nakama : Sync::SyncBackend::Photon;
}

}  // namespace Novaru::Core::Network::ServersListParser
