/*
 * Connects the realtime client and sees it into the lobby. ConnectToPhotonAsync names the player,
 * picks the transport, starts the connection and waits for its outcome. The lobby is joined either
 * directly, when the client already stands on the master server, or from the event raised when it
 * gets there. Both ways share the stored token, which decides whether the lobby is still wanted.
 */
#include "game/features/matchmaking/RealtimeConnector.h"

#include "game/common/logging/Log.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/network/sync/ISyncService.h"
#include "game/state/network/sync/PhotonEx.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Ex::PhotonEx;
using Novaru::Core::Analysis::Log;
using realtime::ClientState;

namespace {
constexpr double CONNECTION_TIMEOUT = 15;
}  // namespace

void RealtimeConnector::Initialize() {
    _client->onConnectedToMaster.Add(engine::On<&RealtimeConnector::JoinLobbyIfWanted>(this));
}

void RealtimeConnector::Identify() {
    _client->LocalPlayer().SetNickName(_profileInfo->PlayerName());
    _client->LocalPlayer().SetUserId(std::to_string(_profileInfo->profileId));
}

// True means only that the attempt was started or the client was already connected: a timeout or a
// later disconnect is logged and still gives true, so callers must check the client's state
// themselves.
engine::Task<bool> RealtimeConnector::ConnectToPhotonAsync(engine::CancelToken token) {
    Identify();
    // Stored before the first wait, because the master server event can come at any time after it.
    // A later call replaces the token.
    _lobbyWanted = token;
    // A disconnect in progress must end first, so that the check below sees a settled state.
    co_await engine::Until([this] { return _client->State() != ClientState::Disconnecting; });
    if (!_client->IsConnected()) {
        SetUpTransport();
        if (!_client->ConnectUsingSettings()) {
            Log::Error(this, fmt::format("Photon connection failed! {0}", engine::NameOf(_client->State())),
                       {.color = "#F08080"});
            co_return false;
        }
    }
    // A client already on the master server gets no new event, so it joins here. In other states
    // this does nothing and the event does the work.
    JoinLobbyIfWanted();
    co_await WaitForConnectionWithTimeout();
    co_return true;
}

void RealtimeConnector::SetUpTransport() {
    const auto proxy = NetworkEx::ExTryGetPhotonProxyUrl(*_networkProxy);
    // A proxy address counts only with the Photon backend, and it fixes the protocol to secure
    // WebSocket whatever the server's settings say.
    if (proxy && _syncService->NetworkBackend() == Sync::SyncBackend::Photon) {
        ExApplyProxyServerAddress(*_client, *proxy);
        _client->settings.protocol = ConnectionProtocol::WebSocketSecure;
        return;
    }
    // Drops a proxy that an earlier attempt may have set. Without a current server or its
    // settings, TCP is used.
    ExClearProxy(*_client);
    const auto& server = _serversList->Current();
    _client->settings.protocol = server && server->Settings() ? server->Settings()->Protocol : ConnectionProtocol::Tcp;
}

engine::Task<> RealtimeConnector::WaitForConnectionWithTimeout() {
    // Stops at the first of three outcomes: ready, disconnected, or 15 seconds gone.
    co_await engine::AnyOf(engine::Until([this] { return _client->IsConnectedAndReady() || !_client->IsConnected(); }),
                           engine::Seconds(CONNECTION_TIMEOUT));
    if (!_client->IsConnected()) Log::Error("Photon connection failed or disconnected");
    else if (!_client->IsConnectedAndReady()) Log::Error("Photon connection timeout");
}

// The token is empty until the first call of ConnectToPhotonAsync, so a connection made before
// that stays out of the lobby.
void RealtimeConnector::JoinLobbyIfWanted() {
    if (!_lobbyWanted || _lobbyWanted->IsCancelled() || _client->OfflineMode()) return;
    if (_client->State() == ClientState::ConnectedToMasterServer) _client->JoinLobby();
}
