#pragma once
#include "game/features/squads/room/SquadRoomState.h"

namespace PhotonSquad {

/// The members wait in the squad's room while the captain chooses a map, and he comes back to start. Nobody joins the
/// squad now, and a member who leaves the room is out. A lone player disconnects.
class BattlePreparingState : public SquadRoomState {
public:
    using SquadRoomState::SquadRoomState;
    void Enter() override;

private:
    void OnJoinedLobby() override;
    void OnJoinedRoom() override;
    void OnPlayerEnteredRoom(realtime::Player& player) override;
    void OnPlayerLeftRoom(realtime::Player& player) override;
    /// Ends the squad for a member whose captain stays away longer than the map page lasts.
    engine::Flow WaitForCaptain();
};

}  // namespace PhotonSquad
