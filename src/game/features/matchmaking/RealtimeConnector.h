#pragma once

#include "engine/Engine.h"

class ProfileInfo;
namespace realtime {
class Client;
}
namespace Novaru::Core::Network {
class ServersList;
namespace Proxy {
class NetworkProxy;
}
namespace Sync {
class ISyncService;
}
}  // namespace Novaru::Core::Network

/// Brings the realtime client into the lobby under the player's name, for the map page, a squad and for a battle.
class RealtimeConnector : public engine::Service {
public:
    /// Gives the local player the profile's name and id.
    void Identify();
    /// Connects unless the client is connected, and joins the lobby. Completes when the client is connected to a server
    /// or has given up. Gives false only if the connection was refused at once.
    engine::Task<bool> ConnectToPhotonAsync(engine::CancelToken token);

protected:
    void Initialize() override;

private:
    void SetUpTransport();
    engine::Task<> WaitForConnectionWithTimeout();
    void JoinLobbyIfWanted();

    engine::Inject<realtime::Client> _client;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
    engine::Inject<Novaru::Core::Network::Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Novaru::Core::Network::Sync::ISyncService> _syncService;
    std::optional<engine::CancelToken> _lobbyWanted;  // until this is cancelled
};
