#pragma once
#include "game/features/squads/room/PhotonSquadControllerState.h"

namespace PhotonSquad {

/// The base of the two states that keep the client in the squad's room: joins the room, and returns to it after a lost
/// connection.
class SquadRoomState : public PhotonSquadControllerState {
public:
    /// The player property of a client that has lost its connection.
    static constexpr const char* RECONNECT_KEY = "isReconnect";

    using PhotonSquadControllerState::PhotonSquadControllerState;

protected:
    void OnConnectedToMaster() override { JoinLobby(); }
    void OnJoinedLobby() override { JoinSquadRoom(false); }
    void OnDisconnected(realtime::DisconnectCause cause) override;
    void OnJoinedRoom() override;
    void OnJoinRoomFailed(int returnCode, const std::string& message) override;
    void OnCreateRoomFailed(int returnCode, const std::string& message) override;

    void JoinSquadRoom(bool isCreationForced);
    /// Whether the client has lost its connection and is not back in the room yet.
    bool IsReconnecting() const { return _reconnectingProgress; }

private:
    void TakeApart() override;
    engine::Flow TryReconnect(engine::CancelToken untilJoined);

    engine::Ref<realtime::Player> _localPlayer = &_client.LocalPlayer();  // may be destroyed first at the run's end
    bool _reconnectingProgress = false;
    engine::CancelSource _reconnection;
    int _joinRoomFailedCounter = 0, _createRoomFailedCounter = 0;
};

}  // namespace PhotonSquad
