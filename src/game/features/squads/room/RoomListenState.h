#pragma once
#include "game/features/squads/room/PhotonSquadControllerState.h"

namespace PhotonSquad {

/// The map page shows, and the client watches the lobby. A captain leaves the squad's room for that; a member leaves
/// the squad.
class RoomListenState : public PhotonSquadControllerState {
public:
    using PhotonSquadControllerState::PhotonSquadControllerState;
    void Enter() override;

private:
    void OnConnectedToMaster() override { JoinLobby(); }
    void OnJoinedRoom() override;
};

}  // namespace PhotonSquad
