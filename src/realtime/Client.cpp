/*
 * Drives the connection as a state machine that dials one server after another through a single
 * peer. The peer reports through OnStatusChanged, OnOperationResponse and OnEvent; _state tells
 * which reports are expected, and _goal what to do on arrival. OnFrame pumps the peer and runs
 * posted actions, which raise events after the current call is over. EndConnection drops the peer,
 * so code has to check _peer again after anything that may end the connection.
 */
#include "realtime/Client.h"

#include "engine/storage/Preferences.h"
#include "realtime/offline/OfflinePeer.h"
#include "realtime/offline/OfflineServer.h"

// The connection: from the name server to the master and the game server, and back. ClientRooms.cpp has the lobby and
// the way into and out of a room.
namespace realtime {

using enum ClientState;

namespace {
constexpr std::string_view BEST_REGION_KEY = "RealtimeBestRegion";
constexpr double SEND_INTERVAL = 1. / 30;
constexpr double CLOCK_FETCH_INTERVAL = 30;
}  // namespace

Client::Client(AppSettings appSettings)
    : settings(std::move(appSettings)), _localPlayer(engine::MakeOwned<realtime::LocalPlayer>(*this)) {
    engine::FrameLoop::Current().onInputSources.Add(engine::On<&Client::OnFrame>(this));
}

Client::~Client() { _connection.Cancel(); }

// Posted actions run before and after the dispatch, so events that incoming commands give rise to
// go out in the same frame. The peer is checked before each step because the one before may have
// ended the connection.
void Client::OnFrame() {
    RunPosted();
    if (_peer) FollowServer();
    if (_peer) _peer->DispatchIncomingCommands();
    RunPosted();
    if (_peer && _sendTicks.IsDue(SEND_INTERVAL)) _peer->SendOutgoingCommands();
}

void Client::RunPosted() {
    if (_posted.empty()) return;
    // The list is emptied before the loop. An action can therefore post another one, which waits
    // for the next RunPosted and does not disturb the iteration.
    for (const auto& action : std::exchange(_posted, {})) action();
}

void Client::FollowServer() {
    if (const auto milliseconds = _peer->RoundTripTime()) roundTripTime = *milliseconds;
    const auto serverTime = _peer->ServerTime();
    if (!serverTime) return;
    _clock.Follow(*serverTime);
    if (engine::Time().real >= _nextClockFetch) FetchServerTimestamp();
}

void Client::FetchServerTimestamp() {
    // With a clock at 100, the next fetch is due at 130. FollowServer checks this time in each
    // frame.
    _nextClockFetch = engine::Time().real + CLOCK_FETCH_INTERVAL;
    if (_peer) _peer->FetchServerTimestamp();
}

void Client::SendAllOutgoingCommands() {
    if (_peer) _peer->SendOutgoingCommands();
}

bool Client::IsConnectedAndReady() const { return _state == ConnectedToNameServer || IsAtMaster() || InRoom(); }

std::string Client::StoredBestRegion() { return engine::Preferences::Current().GetString(BEST_REGION_KEY); }

void Client::ResetBestRegion() { engine::Preferences::Current().DeleteKey(BEST_REGION_KEY); }

void Client::SetNetworkBackend(Backend backend) {
    // The wish is kept even if the switch is refused now; EndConnection applies it once the
    // connection is over.
    _wantedBackend = backend;
    if (backend == _backend) return;
    if (IsConnected()) engine::LogWarning("Can't switch network backend while connected. Please disconnect first.");
    else _backend = backend;
}

void Client::SetPeer(Backend backend, std::unique_ptr<Peer> peer) {
    // _peer points into _peers while connected, so replacing an entry then could leave it
    // dangling.
    if (IsConnected()) throw std::logic_error("a connected client cannot change its peers");
    _peers[backend] = std::move(peer);
}

void Client::SetOfflineMode(bool isOffline) {
    if (isOffline == OfflineMode()) return;
    SendAllOutgoingCommands();
    // Both directions first end the present connection, whether online or offline. Without one,
    // this does nothing.
    EndConnection(DisconnectCause::ByClient);
    if (!isOffline) return;

    if (!_offlinePeer) _offlinePeer = std::make_unique<OfflinePeer>(*this, std::make_shared<OfflineServer>());
    _peer = _offlinePeer.get();
    _goal = Goal::Master;
    _masterAddress = OfflinePeer::MASTER_ADDRESS;
    // The client starts as already connected to the master, without name server or authentication.
    // OnServerReached ignores a Connect report in this state.
    Dial(ServerKind::MasterServer, ConnectedToMasterServer, _masterAddress);
    FollowServer();
    Post([this] {
        // The mode may have been switched off, or a room asked for, between the post and its run,
        // so the state is checked again.
        if (OfflineMode() && IsAtMaster()) onConnectedToMaster.Raise();
    });
}

bool Client::ConnectUsingSettings() {
    if (IsConnected()) return false;
    appId = settings.appId;
    appVersion = settings.appVersion;
    return Connect(Goal::Master);
}

bool Client::ReconnectAndRejoin() { return !_lastRoomName.empty() && Connect(Goal::LastRoom); }

bool Client::Connect(Goal goal) {
    if (IsConnected()) return false;
    _peer = _peers[_backend].get();
    if (!_peer) {
        engine::LogWarning("The realtime back end '{}' is not available in this build.", engine::NameOf(_backend));
        return false;
    }
    _goal = goal;
    // A rejoin has to return to the region of the last room, so only then is the region kept for
    // OnServerReached.
    if (goal != Goal::LastRoom) _cloudRegion.clear();
    _nextClockFetch = engine::Time().real + CLOCK_FETCH_INTERVAL;
    Dial(ServerKind::NameServer, ConnectingToNameServer, nameServerHost);
    // Dial ends the connection itself if the peer refuses, so the outcome is read from the state.
    return IsConnected();
}

void Client::Dial(ServerKind server, ClientState state, const std::string& address) {
    _server = server;
    // The state is set before the peer connects, because its reports are judged by it.
    _state = state;
    if (!_peer->Connect(address, proxyServerAddress, appId)) EndConnection(DisconnectCause::ConnectFailed);
}

/// Leaves one server for the next. The peer sees by the state that the connection is to stay open.
void Client::MoveOn(ClientState disconnectingState) {
    _state = disconnectingState;
    _peer->Disconnect();
}

void Client::Disconnect() {
    if (!IsConnected() || _state == Disconnecting) return;
    SendAllOutgoingCommands();
    _state = Disconnecting;
    _connection.Cancel();
    // A connected peer will report its disconnect, and OnServerLeft then ends the connection. A
    // peer that is between servers has nothing to report, so the end is posted instead; the state
    // check spares a connection begun in the meantime.
    if (_peer->State() != PeerState::Disconnected) return _peer->Disconnect();
    Post([this] {
        if (_state == Disconnecting) EndConnection(DisconnectCause::ByClient);
    });
}

void Client::EndConnection(DisconnectCause cause) {
    if (!IsConnected()) return;
    // Once the client has asked to leave, a failure on the way does not count: an Exception report
    // would otherwise give ConnectionLost.
    if (_state == Disconnecting) cause = DisconnectCause::ByClient;
    if (OfflineMode()) _lastRoomName.clear();
    _state = Disconnected;
    _connection.Cancel();
    // _peer is cleared before the thread stops, so whatever runs from then on finds no peer.
    std::exchange(_peer, nullptr)->StopThread();
    _clock.Release();
    _backend = _wantedBackend;
    _refusalAtGameServer.reset();
    // Posted first, onLeftRoom is raised before onDisconnected. Both run after the state is reset,
    // so a handler may connect again.
    if (CloseRoom()) Post([this] { onLeftRoom.Raise(); });
    Post([this, cause] { onDisconnected.Raise(cause); });
}

void Client::OnStatusChanged(StatusCode status) {
    switch (status) {
        case StatusCode::Connect: return OnServerReached();
        case StatusCode::Disconnect: return OnServerLeft();
        case StatusCode::ExceptionOnConnect: return EndConnection(DisconnectCause::ConnectFailed);
        case StatusCode::Exception: return EndConnection(DisconnectCause::ConnectionLost);
        case StatusCode::EncryptionEstablished: return;
    }
}

void Client::OnServerReached() {
    if (_state == ConnectingToMasterServer || _state == ConnectingToGameServer) return Authenticate();
    if (_state != ConnectingToNameServer) return;
    // A rejoin knows its region, and a fixed region needs no choice, so both skip the list. The
    // goals that ask about regions fetch it even if a region is fixed.
    if (_goal == Goal::LastRoom) return EnterRegion(_cloudRegion);
    if (_goal == Goal::Master && !settings.fixedRegion.empty()) return EnterRegion(settings.fixedRegion);
    if (!_peer->SendOperation(operation::GET_REGIONS, {})) EndConnection(DisconnectCause::ConnectFailed);
}

void Client::OnServerLeft() {
    // The same report marks a planned move or a loss. The states set by MoveOn name the next
    // server; any other state means that the connection has ended.
    switch (_state) {
        case DisconnectingFromNameServer:
            return Dial(ServerKind::MasterServer, ConnectingToMasterServer, _masterAddress);
        case DisconnectingFromMasterServer:
            return Dial(ServerKind::GameServer, ConnectingToGameServer, _gameServerAddress);
        case DisconnectingFromGameServer:
            Dial(ServerKind::MasterServer, ConnectingToMasterServer, _masterAddress);
            if (CloseRoom()) onLeftRoom.Raise();
            return;
        default: return EndConnection(DisconnectCause::ConnectionLost);
    }
}

void Client::OnOperationResponse(OperationResponse response) {
    switch (response.code) {
        case operation::GET_REGIONS: return OnRegionsListed(response);
        case operation::AUTHENTICATE: return OnAuthenticated(response);
        case operation::JOIN_LOBBY:
        case operation::LEAVE_LOBBY: return OnLobbyAnswer(response);
        case operation::CREATE_ROOM:
        case operation::JOIN_ROOM:
        case operation::JOIN_RANDOM_ROOM:
            // An answer that arrives after the attempt was given up is ignored.
            if (_state != Joining) return;
            // The same operation codes are answered by both servers: the master's answer settles
            // which room, the game server's lets the player in.
            return _server == ServerKind::MasterServer ? OnRoomChosen(response) : OnRoomEntered(response);
        case operation::SET_PROPERTIES: return InRoom() ? _room->OnWriteAnswered(response) : void();
        case operation::LEAVE: return _state == Leaving ? MoveOn(DisconnectingFromGameServer) : void();
        default: return;
    }
}

void Client::OnEvent(EventData event) {
    if (event.code == event::ROOM_LIST || event.code == event::ROOM_LIST_UPDATE) OnRoomList(event);
    else if (InRoom()) _room->OnEvent(event);
}

void Client::OnRegionsListed(const OperationResponse& response) {
    if (_state != ConnectingToNameServer) return;
    if (response.returnCode != result::OK) return EndConnection(DisconnectCause::Refused);

    const auto codes = TextsOf(response.parameters, parameter::REGION);
    const auto addresses = TextsOf(response.parameters, parameter::ADDRESS);
    std::vector<Region> regions;
    // Codes and addresses are paired by index, so the shorter list sets the limit: three codes
    // with two addresses give two regions.
    for (std::size_t index = 0; index < std::min(codes.size(), addresses.size()); ++index)
        if (settings.fixedRegion.empty() || settings.fixedRegion == codes[index])
            regions.push_back({codes[index], addresses[index]});

    // Only the way to the master needs a region. For the other goals an empty list is still handed
    // to the listeners.
    if (_goal == Goal::Master && regions.empty()) return EndConnection(DisconnectCause::ConnectFailed);

    // The token is taken before the event because a handler may disconnect. EndConnection then
    // cancels it, and no region is chosen for a connection that is gone.
    const engine::CancelToken connection = _connection.Token();
    const auto handler = std::make_shared<RegionHandler>(*_peer, std::move(regions), connection);
    if (_goal != Goal::Master) _state = ConnectedToNameServer;
    onRegionListReceived.Raise(handler);
    if (_goal != Goal::Regions && !connection.IsCancelled()) ChooseRegion(handler, connection);
}

engine::Flow Client::ChooseRegion(std::shared_ptr<RegionHandler> handler, engine::CancelToken) {
    // The reference stays valid across the wait because this coroutine holds the handler.
    const std::vector<Region>& regions = handler->EnabledRegions();
    if (regions.empty()) co_return;

    std::string best = regions.size() == 1 ? regions.front().code : StoredBestRegion();
    // A single region or a stored one that is still listed is used without pinging. The goal
    // BestRegion measures in any case, even with one region.
    if (_goal == Goal::BestRegion || std::ranges::find(regions, best, &Region::code) == regions.end()) {
        handler->PingRegions();
        co_await engine::Until([handler] { return !handler->IsPinging(); });
        // The lowest ping wins: of 80, 35 and 120 it is the region with 35. Its code is stored, so
        // the next connection can skip the measurement.
        best = std::ranges::min(regions, {}, &Region::ping).code;
        engine::Preferences::Current().SetString(BEST_REGION_KEY, best);
    }
    // For BestRegion the work ends with the stored code, and the client stays at the name server.
    if (_goal == Goal::Master) EnterRegion(best);
}

void Client::EnterRegion(std::string region) {
    _cloudRegion = std::move(region);
    Authenticate();
}

void Client::Authenticate() {
    // Each of the three servers is authenticated with through here; OnAuthenticated uses _server
    // to tell whose answer it is.
    _state = Authenticating;
    if (!_peer->SendOperation(operation::AUTHENTICATE, {{parameter::REGION, _cloudRegion}}))
        EndConnection(DisconnectCause::ConnectFailed);
}

void Client::OnAuthenticated(const OperationResponse& response) {
    if (_state != Authenticating) return;
    if (response.returnCode != result::OK) return EndConnection(DisconnectCause::Refused);
    switch (_server) {
        case ServerKind::NameServer:
            // The address is kept beyond this move, since the way back from a game server dials it
            // again.
            _masterAddress = ValueOr(response.parameters, parameter::ADDRESS, std::string());
            return MoveOn(DisconnectingFromNameServer);
        case ServerKind::MasterServer: return OnMasterReached();
        case ServerKind::GameServer: return EnterRoom();
    }
}

void Client::OnMasterReached() {
    _state = ConnectedToMasterServer;
    // A refusal at the game server is held until the client is back at the master, where it can
    // ask for another room. The exchange makes sure it is reported once, and it takes the place of
    // onConnectedToMaster.
    if (const auto refusal = std::exchange(_refusalAtGameServer, std::nullopt)) return ReportRefusal(*refusal);
    if (_goal != Goal::LastRoom) return onConnectedToMaster.Raise();

    // RejoinOnly asks for the player's former place in the room whose name was kept, in the region
    // that Connect left unchanged.
    const Parameters rejoin{{parameter::ROOM_NAME, _lastRoomName},
                            {parameter::JOIN_MODE, std::to_underlying(JoinMode::RejoinOnly)}};
    if (!AskForRoom(operation::JOIN_ROOM, rejoin)) EndConnection(DisconnectCause::ConnectFailed);
}

}  // namespace realtime
