#include "game/features/squads/room/PhotonSquadController.h"

#include "game/common/logging/Log.h"
#include "game/features/squads/room/BattlePreparingState.h"
#include "game/features/squads/room/InBattleState.h"
#include "game/features/squads/room/InSquadState.h"
#include "game/features/squads/room/PhotonPlayerModelSquad.h"
#include "game/features/squads/room/RoomListenState.h"
#include "realtime/Client.h"

using engine::MakeOwned;
using engine::On;
using Novaru::Core::Analysis::Log;

namespace PhotonSquad {

void PhotonSquadController::OnInjected() { _client->onEvent.Add(On<&PhotonSquadController::OnEvent>(this)); }

// ---- the states

void PhotonSquadController::SetState(State state) {
    if (state == _currentState) return;
    _state = nullptr;
    _currentState = state;
    _state = MakeState(state);
    const engine::Ref<PhotonSquadControllerState> entered = _state.AsRef();
    entered->Enter();
    if (entered) OnStateChangedEvent.Raise(state);  // or its entry has moved on, and that was announced
}

engine::Owned<PhotonSquadControllerState> PhotonSquadController::MakeState(State state) {
    switch (state) {
        case State::InSquadState: return MakeOwned<InSquadState>(*this);
        case State::BattlePreparingState: return MakeOwned<BattlePreparingState>(*this);
        case State::InBattleState: return MakeOwned<InBattleState>(*this);
        case State::RoomsListenState: return MakeOwned<RoomListenState>(*this);
        default: return MakeOwned<NotInSquadState>(*this);
    }
}

void PhotonSquadController::Reconnect() {
    if (_state) _state->Connect();
}

// ---- the squad

std::string PhotonSquadController::GetRoomName(const PhotonPlayerModel& captain) const {
    return fmt::format("squad_{0}", captain.ID);
}

engine::Owned<PhotonSquadController::Model> PhotonSquadController::CreateNewSquadModel() {
    return MakeOwned<PhotonPlayerModelSquad>();
}

void PhotonSquadController::CreateSquad() {
    if (InSquad()) PhotonSquadController::LeaveSquad();  // two requests have crossed
    _squadRoomName = GetRoomName(*MyPlayer());
    SquadController::CreateSquad();
    MyPlayer()->SetIsReady(true);
    if (_currentState == State::InBattleState) return;  // the server's answer was late; the battle's end goes on here
    SetState(State::InSquadState);
}

void PhotonSquadController::JoinSquad(engine::Owned<Model> squad) {
    if (InSquad()) PhotonSquadController::LeaveSquad();
    _squadRoomName = GetRoomName(*squad->Captain());
    SquadController::JoinSquad(std::move(squad));
    SetState(State::InSquadState);
}

void PhotonSquadController::LeaveSquad() {
    SendCommandToOthers(IsCaptain() ? Command::DISSOLVE_SQUAD : Command::Leave);
    _squadPlayersInBattle = false;
    _leaveAfterBattleAction.reset();
    SquadController::LeaveSquad();
    SetState(State::NotInSquadState);
}

void PhotonSquadController::LeaveSquadWithReason(LeaveReasons reason) {
    if (_currentState == State::InBattleState) _leaveAfterBattleAction = reason;
    else SquadController::LeaveSquadWithReason(reason);
}

void PhotonSquadController::KickPlayer(int id) {
    if (IsCaptain()) SendCommandToAll(Command::KICK, id);
}

void PhotonSquadController::StartBattle(BattleStart battle) {
    if (IsCaptain()) SendCommandToOthers(Command::GO_TO_BATTLE, realtime::Array{battle.mapId, battle.isRandomMap});
    _squadPlayersInBattle = InSquad();  // a lone player's battle says nothing about his next squad
    SquadController::StartBattle(battle);
    SetState(State::InBattleState);
}

void PhotonSquadController::OnBattleEnded() {
    if (_currentState == State::NotInSquadState || _currentState == State::InSquadState) return;
    if (IsCaptain() && _client->InRoom()) SendCommandToOthers(Command::BATTLE_CANCELED);
    SetState(InSquad() ? State::InSquadState : State::NotInSquadState);
    if (const auto reason = std::exchange(_leaveAfterBattleAction, std::nullopt)) LeaveSquadWithReason(*reason);
}

// ---- the members

void PhotonSquadController::LinkSquad(Model& squad) {
    SquadController::LinkSquad(squad);
    squad.OnPlayerUpdated.Add(On<&PhotonSquadController::OnPlayerUpdated>(this));
    squad.OnRemovePlayer.Add(On<&PhotonSquadController::NoteWhoIsBack>(this));
}

/// A change is also published while the client is on its way into the room: it would not come again.
void PhotonSquadController::OnPlayerUpdated(const Player& player) {
    if (*player == *MyPlayer()) PublishMyPlayer();
}

void PhotonSquadController::PublishMyPlayer() {
    _client->LocalPlayer().SetNickName(MyPlayer()->NickName());
    _client->LocalPlayer().SetCustomProperties(MyPlayer()->GetPlayerParameters());
}

void PhotonSquadController::NoteWhoIsBack() {
    const auto isInRoom = [this](const Player& member) { return IsInCurrentRoom(member->ID); };
    if (std::ranges::all_of(Squad()->Players(), isInRoom)) _squadPlayersInBattle = false;
}

bool PhotonSquadController::IsInCurrentRoom(int playerId) const {
    const auto hasId = [&](const auto& player) { return PhotonPlayerModel::IdOf(*player) == playerId; };
    return _client->CurrentRoom() && std::ranges::any_of(_client->CurrentRoom()->Players(), hasId);
}

void PhotonSquadController::DropPlayer(int id) {
    if (IsCaptain()) KickPlayer(id);
    Squad()->RemovePlayer(id);
}

engine::Flow PhotonSquadController::WaitPlayerReconnect(int id, engine::CancelToken) {
    for (int check = 0; check < RECONNECT_COUNT; ++check) {
        co_await engine::Seconds(RECONNECT_SECONDS_INTERVAL);
        if (!_client->InRoom() || !Squad()->ContainsPlayer(id) || IsInCurrentRoom(id)) co_return;
    }
    Log::Error(fmt::format("Player {0} disconnected", id));
    DropPlayer(id);
}

}  // namespace PhotonSquad
