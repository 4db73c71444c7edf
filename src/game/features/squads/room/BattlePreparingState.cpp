#include "game/features/squads/room/BattlePreparingState.h"

namespace PhotonSquad {

void BattlePreparingState::Enter() {
    if (!_squadController.InSquad()) Disconnect();
    else if (!_client.IsConnectedAndReady()) Connect();
    else if (_client.InLobby()) JoinSquadRoom(false);
    else JoinLobby();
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
