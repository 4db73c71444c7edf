#pragma once
#include "game/features/squads/room/SquadRoomState.h"

namespace PhotonSquad {

/// The squad sits in its room. Who enters the room joins it, and who leaves has half a minute to come back.
class InSquadState : public SquadRoomState {
public:
    using SquadRoomState::SquadRoomState;
    void Enter() override;

private:
    void OnRegionListReceived() override;
    void OnJoinedRoom() override;
    void OnPlayerEnteredRoom(realtime::Player& player) override;
    void OnPlayerLeftRoom(realtime::Player& player) override;

    bool IsCaptainInRoom() const { return _squadController.IsInCurrentRoom(Squad().Captain()->ID); }
    void ResetOtherSquadPlayersReadiness();
    void TakeRoomPlayers();
    void RemoveAbsentPlayers();
    engine::Flow WaitCaptainReconnect();
};

}  // namespace PhotonSquad
