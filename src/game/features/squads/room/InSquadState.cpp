#include "game/features/squads/room/InSquadState.h"

#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;
using realtime::ClientState;

namespace PhotonSquad {

void InSquadState::Enter() {
    _client.SetOfflineMode(false);
    // A member who brought the last battle's readiness into the room would look ready for a moment.
    if (!_squadController.IsCaptain() && !_client.InRoom()) _squadController.MyPlayer()->SetIsReady(false);
    _squadController.PublishMyPlayer();
    if (!_client.IsConnectedAndReady()) Connect();
    else if (_client.InLobby()) JoinSquadRoom(false);
    else if (_client.State() == ClientState::ConnectedToNameServer) Disconnect();
    else if (!_client.InRoom()) JoinLobby();
    else if (_client.CurrentRoom()->Name() != _squadController.SquadRoomName()) _client.LeaveRoom();
}

/// Disconnects a connection that was opened only for the list of regions. The squad's own connection gets that list,
/// too, on its way to the master server.
void InSquadState::OnRegionListReceived() {
    if (_client.State() == ClientState::ConnectedToNameServer) Disconnect();
}

void InSquadState::OnJoinedRoom() {
    const bool isBack = IsReconnecting();
    SquadRoomState::OnJoinedRoom();
    if (_client.CurrentRoom()->Name() != _squadController.SquadRoomName()) {
        _client.LeaveRoom();
        return Log::Error("room name invalid");
    }
    // Sent only now, because a captain who leaves the map page is not yet in the room of the waiting members.
    if (_squadController.IsCaptain()) _squadController.SendCommandToOthers(Command::BATTLE_CANCELED);
    ResetOtherSquadPlayersReadiness();
    TakeRoomPlayers();
    if (!_squadController.IsCaptain()) _squadController.MyPlayer()->SetIsReady(false);
    Squad().Captain()->SetIsReady(IsCaptainInRoom());

    _squadController.NoteWhoIsBack();
    _inRoom.Cancel();
    if (_squadController.SquadPlayersInBattle()) return void(AwaitFighters(_inRoom.Token()));
    if (isBack) WaitForAbsentPlayers();
    else if (IsCaptainInRoom()) RemoveAbsentPlayers();
    else _squadController.LeaveSquadWithReason(LeaveReasons::SquadPreparingToBattle);
}

void InSquadState::ResetOtherSquadPlayersReadiness() {
    for (const auto& member : Squad().Players())
        if (member != _squadController.MyPlayer()) member->SetIsReady(false);
}

void InSquadState::TakeRoomPlayers() {
    for (const auto& player : _client.CurrentRoom()->OtherPlayers()) {
        const auto record = PhotonPlayerModel::From(*player);
        if (MemberOf(*player)) Squad().UpdatePlayer(record);
        else if (record) Squad().AddPlayer(record);
    }
}

void InSquadState::RemoveAbsentPlayers() {
    for (const auto& member : Squad().Players())
        if (!_squadController.IsInCurrentRoom(member->ID)) _squadController.DropPlayer(member->ID);
}

/// A restart of the server cuts off the whole squad, whose players then come back one after the other.
void InSquadState::WaitForAbsentPlayers() {
    for (const auto& member : Squad().Players()) {
        if (_squadController.IsInCurrentRoom(member->ID)) continue;
        if (member == Squad().Captain()) WaitCaptainReconnect(LeaveReasons::SquadPreparingToBattle);
        else _squadController.WaitPlayerReconnect(member->ID, engine::CancelToken(Squad()));
    }
}

void InSquadState::OnPlayerEnteredRoom(realtime::Player& player) {
    const auto record = PhotonPlayerModel::From(player);
    if (!record) return;
    if (MemberOf(player)) {
        Squad().UpdatePlayer(record);
        return _squadController.NoteWhoIsBack();
    }

    const bool wasDropped = player.CustomProperties().contains(RECONNECT_KEY);
    if (wasDropped && _squadController.IsCaptain()) _squadController.KickPlayer(record->ID);
    else if (!wasDropped && IsCaptainInRoom()) Squad().AddPlayer(record);
}

void InSquadState::OnPlayerLeftRoom(realtime::Player& player) {
    const auto member = MemberOf(player);
    if (!member) return;
    member->SetIsReady(false);
    if (member == Squad().Captain()) WaitCaptainReconnect(LeaveReasons::Dissolved);
    else _squadController.WaitPlayerReconnect(member->ID, engine::CancelToken(Squad()));
}

/// A member whose game was closed in the battle is out once he starts it again. The game server knows it, but tells
/// nobody unasked.
engine::Flow InSquadState::AwaitFighters(engine::CancelToken) {
    while (_squadController.SquadPlayersInBattle()) {
        co_await engine::Seconds(PhotonSquadController::RECONNECT_SECONDS_INTERVAL);
        co_await _squadController.AskForMembers();
    }
}

engine::Flow InSquadState::WaitCaptainReconnect(LeaveReasons reasonToLeave) {
    for (int check = 0; check < PhotonSquadController::RECONNECT_COUNT; ++check) {
        co_await engine::Seconds(PhotonSquadController::RECONNECT_SECONDS_INTERVAL);
        if (IsCaptainInRoom()) co_return;
    }
    _squadController.LeaveSquadWithReason(reasonToLeave);
}

}  // namespace PhotonSquad
