#pragma once
#include "game/features/squads/room/PhotonSquadControllerState.h"

namespace PhotonSquad {

/// On the way into a battle and in it. A member looks in the lobby for the room that bears his captain's id.
class InBattleState : public PhotonSquadControllerState {
public:
    using PhotonSquadControllerState::PhotonSquadControllerState;
    void Enter() override { _client.LeaveRoom(); }

private:
    void OnJoinedLobby() override;
    void OnRoomListUpdate(const std::vector<realtime::RoomInfo>& rooms) override;
    void OnPlayerPropertiesUpdate(realtime::Player&) override {}
    engine::Flow JoinToCaptainRoom();

    bool _findStarted = false;
    std::string _roomName;
};

}  // namespace PhotonSquad
