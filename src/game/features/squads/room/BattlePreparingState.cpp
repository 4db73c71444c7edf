#include "game/features/squads/room/BattlePreparingState.h"

#include "game/features/matchmaking/RoomInfoManager.h"

namespace PhotonSquad {

namespace {
/// The captain is outside the squad's room while he is on the map page. The additional seconds are for his return.
constexpr double LONGEST_ABSENCE = Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager::MAP_SELECT_TIMEOUT + 10;
}  // namespace

void BattlePreparingState::Enter() {
    if (!_squadController.InSquad()) Disconnect();
    else if (!_client.IsConnectedAndReady()) Connect();
    else if (_client.InLobby()) JoinSquadRoom(false);
    else JoinLobby();
    if (_squadController.InSquad() && !_squadController.IsCaptain()) WaitForCaptain();
}

engine::Flow BattlePreparingState::WaitForCaptain() {
    for (double away = 0; away < LONGEST_ABSENCE;) {
        co_await engine::Seconds(1);
        if (!_client.InRoom()) continue;  // this client's own connection is lost
        away = _squadController.IsInCurrentRoom(Squad().Captain()->ID) ? 0 : away + 1;
    }
    _squadController.LeaveSquadWithReason(LeaveReasons::Dissolved);
}

void BattlePreparingState::OnJoinedLobby() {
    if (_squadController.InSquad()) JoinSquadRoom(false);
    else Disconnect();
}

void BattlePreparingState::OnJoinedRoom() {
    SquadRoomState::OnJoinedRoom();
    if (!_squadController.IsCaptain()) return;
    for (const auto& player : _client.CurrentRoom()->OtherPlayers()) OnPlayerPropertiesUpdate(*player);
    _squadController.NoteWhoIsBack();

    for (const auto& member : Squad().Players()) {
        if (_squadController.IsInCurrentRoom(member->ID)) continue;
        member->SetIsReady(false);  // he went while the captain was away, and would never come into the battle
        if (!_squadController.SquadPlayersInBattle()) _squadController.KickPlayer(member->ID);
    }
}

void BattlePreparingState::OnPlayerEnteredRoom(realtime::Player& player) {
    const std::optional<int> id = PhotonPlayerModel::IdOf(player);
    if (id && _squadController.IsCaptain() && !MemberOf(player)) _squadController.KickPlayer(*id);
}

void BattlePreparingState::OnPlayerLeftRoom(realtime::Player& player) {
    const auto member = MemberOf(player);
    if (member && member != Squad().Captain()) Squad().RemovePlayer(member->ID);
}

}  // namespace PhotonSquad
