#include "game/features/squads/room/InBattleState.h"

#include "game/features/matchmaking/RoomProperties.h"

namespace PhotonSquad {

namespace {
constexpr double CHECK_SECONDS = 1;
}

void InBattleState::OnJoinedLobby() {
    if (_squadController.InSquad() && !_squadController.IsCaptain() && !_findStarted) JoinToCaptainRoom();
}

void InBattleState::OnRoomListUpdate(const std::vector<realtime::RoomInfo>& rooms) {
    if (!_findStarted) return;
    for (const realtime::RoomInfo& room : rooms) {
        const int* captainId = realtime::Find<int>(room.customProperties, RoomProperties::SQUAD_CAPTAIN);
        if (captainId && *captainId == Squad().Captain()->ID) _roomName = room.name;
    }
}

/// The search has no timeout of its own: the battle's entry gives up after a minute.
engine::Flow InBattleState::JoinToCaptainRoom() {
    _findStarted = true;
    _roomName.clear();  // he may have left an earlier one
    do co_await engine::Seconds(CHECK_SECONDS);
    while (_roomName.empty());
    _findStarted = false;
    _client.JoinRoom(_roomName);
}

}  // namespace PhotonSquad
