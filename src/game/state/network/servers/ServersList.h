#pragma once
#include "engine/Engine.h"
#include "game/state/network/servers/ServerInfo.h"

namespace Novaru::Core::Network {

/// The JSON Web Key with which the servers list's signature is checked.
struct PublicKey {
    std::string Kty;
    std::string Crv;
    std::string X, Y;
    std::string Use;
};

/// How far away a region of the realtime service is, in milliseconds.
struct RegionPingInfo {
    std::string Region;
    int Ping = 0;
};

/// The known game servers, the addresses of newer lists, and the server of this run.
class ServersList : public engine::Service {
public:
    static inline engine::Ref<ServersList> Instance;

    /// From the settings' "serversList".
    explicit ServersList(const engine::Json& settings);

    /// All known servers, including test servers.
    const ServerInfos& Servers() const { return _servers; }
    void SetServers(ServerInfos servers) { _servers = std::move(servers); }
    /// The servers that players are offered.
    ServerInfos GetAvailableServers() const;

    /// None until a server is chosen, and while the player is to choose another.
    const std::shared_ptr<ServerInfo>& Current() const { return _current; }
    void SetCurrent(std::shared_ptr<ServerInfo> server) { _current = std::move(server); }
    /// The regions' most recently measured pings.
    const std::vector<RegionPingInfo>& Regions() const { return _regions; }
    void SetRegions(std::vector<RegionPingInfo> regions) { _regions = std::move(regions); }

    const std::vector<std::string>& CommandServerListUris() const { return _commandServerListUris; }
    /// How long the cached list stays fresh, counted from the list's own date rather than from its download.
    int ListCacheDurationHours() const { return _listCacheDurationHours; }
    const Network::PublicKey& PublicKey() const { return _publicKey; }

private:
    ServerInfos _servers;
    std::shared_ptr<ServerInfo> _current;
    std::vector<RegionPingInfo> _regions;
    std::vector<std::string> _commandServerListUris;
    int _listCacheDurationHours;
    Network::PublicKey _publicKey;
};

}  // namespace Novaru::Core::Network
