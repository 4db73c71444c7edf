#pragma once
#include "game/features/squads/room/PhotonSquadController.h"
#include "realtime/Client.h"

namespace PhotonSquad {

/// The base of the squad controller's states. A state gets the realtime client's events until it is destroyed, which
/// may happen inside any of its own calls to the controller.
class PhotonSquadControllerState : public engine::Object {
public:
    explicit PhotonSquadControllerState(PhotonSquadController& squadController);

    virtual void Enter() = 0;
    /// Does nothing while the client is connected or connecting.
    void Connect();

protected:
    virtual void OnConnectedToMaster() {}
    virtual void OnDisconnected(realtime::DisconnectCause /*cause*/) {}
    virtual void OnRegionListReceived() {}
    virtual void OnJoinedLobby() {}
    virtual void OnRoomListUpdate(const std::vector<realtime::RoomInfo>& /*rooms*/) {}
    virtual void OnJoinedRoom() {}
    virtual void OnJoinRoomFailed(int /*returnCode*/, const std::string& /*message*/) {}
    virtual void OnCreateRoomFailed(int /*returnCode*/, const std::string& /*message*/) {}
    virtual void OnPlayerEnteredRoom(realtime::Player& /*player*/) {}
    virtual void OnPlayerLeftRoom(realtime::Player& /*player*/) {}
    /// Updates the member's record.
    virtual void OnPlayerPropertiesUpdate(realtime::Player& player);

    void Disconnect();
    /// Does nothing unless the client is connected to the master server, outside the lobby.
    void JoinLobby();
    /// Null unless the player is another member of the squad.
    std::shared_ptr<PhotonPlayerModel> MemberOf(const realtime::Player& player) const;
    SquadModel& Squad() const { return *_squadController.Squad(); }

    PhotonSquadController& _squadController;
    realtime::Client& _client;

private:
    engine::Flow ConnectToPhoton();
};

/// Without a squad, and away from the map page, the client is disconnected.
class NotInSquadState : public PhotonSquadControllerState {
public:
    using PhotonSquadControllerState::PhotonSquadControllerState;
    void Enter() override { Disconnect(); }
};

}  // namespace PhotonSquad
