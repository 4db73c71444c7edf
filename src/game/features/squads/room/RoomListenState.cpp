/*
 * Brings the client towards the lobby from its present condition: it connects if needed, leaves a
 * room, or joins the lobby directly. A member who is not captain gives up the squad first.
 */
#include "game/features/squads/room/RoomListenState.h"

namespace PhotonSquad {

void RoomListenState::Enter() {
    if (_squadController.InSquad() && !_squadController.IsCaptain()) {
        _squadController.LeaveSquad();
        _squadController.SetState(State::RoomsListenState);
    } else if (!_client.IsConnectedAndReady()) Connect();
    else if (_client.InRoom()) OnJoinedRoom();
    else JoinLobby();
}

void RoomListenState::OnJoinedRoom() {
    // Sent before leaving, because the command travels through the room.
    _squadController.SendCommandToOthers(Command::PREPARE_TO_BATTLE);
    _client.LeaveRoom();
}

}  // namespace PhotonSquad
