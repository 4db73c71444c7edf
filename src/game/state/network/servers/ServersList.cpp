/*
 * Fills the servers list from the settings and picks out the servers for players. Entries go
 * through the same parser as a downloaded list, and the replacement data is added afterwards.
 */
#include "game/state/network/servers/ServersList.h"

#include "game/state/network/servers/ServersListParser.h"

namespace Novaru::Core::Network {

namespace {
/// Only the settings can say that one server replaces another; a downloaded list cannot.
ServerInfos ReadBuiltInServers(const engine::Json& entries) {
    ServerInfos servers;
    for (const engine::Json& entry : entries.Items()) {
        const auto& server = servers.emplace_back(ServersListParser::ParseServer(entry));
        server->SetReplacement(entry["replacesServerId"].StringOr(""), entry["replacementValidUntil"].IntegerOr(0));
    }
    return servers;
}

// Missing members become empty strings; nothing is checked here.
PublicKey ReadKey(const engine::Json& key) {
    return {key["kty"].StringOr(""), key["crv"].StringOr(""), key["x"].StringOr(""), key["y"].StringOr(""),
            key["use"].StringOr("")};
}
}  // namespace

ServersList::ServersList(const engine::Json& settings)
    : _servers(ReadBuiltInServers(settings["profileServerList"])),
      _listCacheDurationHours(int(settings["listCacheDurationHours"].IntegerOr(0))),
      _publicKey(ReadKey(settings["publicKey"])) {
    for (const engine::Json& uri : settings["commandServerListUris"].Items())
        _commandServerListUris.push_back(uri.AsString());
    // Makes the list reachable through the static Instance once its members are filled.
    Instance = this;
}

ServerInfos ServersList::GetAvailableServers() const {
    // Only the vector of pointers is copied. The records stay shared, so a ping or settings stored
    // through the result also show in the full list.
    ServerInfos available = _servers;
    std::erase_if(available, [](const auto& server) { return server->IsDebug(); });
    return available;
}

}  // namespace Novaru::Core::Network
