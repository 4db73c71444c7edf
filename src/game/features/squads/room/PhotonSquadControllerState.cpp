/*
 * Gives the squad states their link to the realtime client. The constructor subscribes the virtual
 * handlers, so a state reacts to an event by overriding one. Connect starts an attempt that is
 * bound to the state's lifetime, and the outcome arrives through those same handlers. MemberOf
 * translates a realtime player into a squad member for the handlers that need one.
 */
#include "game/features/squads/room/PhotonSquadControllerState.h"

#include "game/features/matchmaking/RealtimeConnector.h"

using engine::On;
using realtime::ClientState;

namespace PhotonSquad {

namespace {
constexpr double REFUSAL_PAUSE_SECONDS = 2;
}

PhotonSquadControllerState::PhotonSquadControllerState(PhotonSquadController& squadController)
    : _squadController(squadController), _client(squadController.Client()) {
    using Self = PhotonSquadControllerState;
    _client.onConnectedToMaster.Add(On<&Self::OnConnectedToMaster>(this));
    _client.onDisconnected.Add(On<&Self::OnDisconnected>(this));
    _client.onRegionListReceived.Add(On<&Self::OnRegionListReceived>(this));
    _client.onJoinedLobby.Add(On<&Self::OnJoinedLobby>(this));
    _client.onRoomListUpdate.Add(On<&Self::OnRoomListUpdate>(this));
    _client.onJoinedRoom.Add(On<&Self::OnJoinedRoom>(this));
    _client.onJoinRoomFailed.Add(On<&Self::OnJoinRoomFailed>(this));
    _client.onCreateRoomFailed.Add(On<&Self::OnCreateRoomFailed>(this));
    _client.onPlayerEnteredRoom.Add(On<&Self::OnPlayerEnteredRoom>(this));
    _client.onPlayerLeftRoom.Add(On<&Self::OnPlayerLeftRoom>(this));
    _client.onPlayerPropertiesUpdate.Add(On<&Self::OnPlayerPropertiesUpdate>(this));
}

void PhotonSquadControllerState::Connect() {
    // A client that is still disconnecting counts as down, so a new connection can be requested
    // before the old one has ended.
    const bool isDown = !_client.IsConnected() || _client.State() == ClientState::Disconnecting;
    // NotInSquadState is meant to stay offline, so a call to Reconnect there has no effect.
    if (isDown && _squadController.CurrentState() != State::NotInSquadState) ConnectToPhoton();
}

engine::Flow PhotonSquadControllerState::ConnectToPhoton() {
    // The token belongs to this state, so the attempt does not outlive it.
    if (co_await _squadController.Connector().ConnectToPhotonAsync(engine::CancelToken(*this))) co_return;
    co_await engine::Seconds(REFUSAL_PAUSE_SECONDS);
    // The squad is checked after the pause, since the player may have left it meanwhile.
    if (_squadController.InSquad()) _squadController.Error();
}

void PhotonSquadControllerState::Disconnect() {
    if (!_client.OfflineMode()) _client.Disconnect();
}

void PhotonSquadControllerState::JoinLobby() {
    if (_client.State() == ClientState::ConnectedToMasterServer) _client.JoinLobby();
}

std::shared_ptr<PhotonPlayerModel> PhotonSquadControllerState::MemberOf(const realtime::Player& player) const {
    const std::optional<int> id = PhotonPlayerModel::IdOf(player);
    // The local player is left out, because MyPlayer is the source of his realtime properties and
    // must not be overwritten by their echo.
    if (!id || !_squadController.InSquad() || *id == _squadController.MyPlayer()->ID) return nullptr;
    return Squad().GetPlayerByID(*id);
}

void PhotonSquadControllerState::OnPlayerPropertiesUpdate(realtime::Player& player) {
    if (MemberOf(player)) Squad().UpdatePlayer(PhotonPlayerModel::From(player));
}

}  // namespace PhotonSquad
