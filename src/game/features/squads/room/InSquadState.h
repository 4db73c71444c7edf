#pragma once
#include "game/features/squads/room/SquadRoomState.h"

namespace PhotonSquad {

/// The squad is in its room. A player who enters the room joins the squad; a member who leaves the room has half a
/// minute to come back.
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
    void WaitForAbsentPlayers();
    engine::Flow WaitCaptainReconnect(LeaveReasons reasonToLeave);
    engine::Flow AwaitFighters(engine::CancelToken whileInRoom);

    engine::CancelSource _inRoom;
};

}  // namespace PhotonSquad
