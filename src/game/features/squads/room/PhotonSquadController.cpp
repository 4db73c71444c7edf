/*
 * Keeps the local player's squad on this client and moves it through lobby, room and battle. A
 * squad model enters through Enter, which links the model's events to this controller and refills
 * the view. From then on a changed member record travels from the model to the view, and the local
 * player's own record also goes out as realtime player properties. SetState replaces the object
 * that listens to the realtime client. The battle methods and the leave methods both depend on the
 * current state, so the order in which they change the state and the squad matters.
 */
#include "game/features/squads/room/PhotonSquadController.h"

#include "game/common/logging/Log.h"
#include "game/features/squads/room/BattlePreparingState.h"
#include "game/features/squads/room/InBattleState.h"
#include "game/features/squads/room/InSquadState.h"
#include "game/features/squads/room/RoomListenState.h"
#include "game/features/squads/server/HttpInviteController.h"
#include "realtime/Client.h"

using engine::MakeOwned;
using engine::On;
using Novaru::Core::Analysis::Log;

namespace PhotonSquad {

// The player's record is shared, not copied, so a squad that holds it sees the changes made
// through MyPlayer.
PhotonSquadController::PhotonSquadController(Player myPlayer, HttpInviteController& inviteController,
                                             PlatoonRequests::Processor& networkProcessor)
    : _myPlayer(std::move(myPlayer)), _inviteController(&inviteController), _requests(networkProcessor) {}

void PhotonSquadController::OnInjected() { _client->onEvent.Add(On<&PhotonSquadController::OnEvent>(this)); }

// ---- the states

void PhotonSquadController::SetState(State state) {
    // Setting the same state again does not rerun its Enter. A new squad still gets a fresh
    // InSquadState, because Leave passes through NotInSquadState first.
    if (state == _currentState) return;
    // The old object goes before the new one is made, so two states do not react to the same
    // client event. The new value is stored before Enter runs, so a nested SetState compares with
    // it.
    _state = nullptr;
    _currentState = state;
    _state = MakeState(state);
    const engine::Ref<PhotonSquadControllerState> entered = _state.AsRef();
    entered->Enter();
    if (entered) OnStateChangedEvent.Raise(state);  // null if Enter has changed the state again and so raised the event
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
    // There is no state object before the first change of state, and then there is nothing to
    // connect.
    if (_state) _state->Connect();
}

// ---- the squad

engine::Owned<SquadModel> PhotonSquadController::CreateNewSquadModel(const Player& captain) {
    auto squad = MakeOwned<SquadModel>();
    squad->AddPlayer(captain);
    squad->SetCaptain(captain->ID);
    return squad;
}

// Runs once the server has accepted the creation. Readiness is set after Enter, when the model's
// listeners are linked, so that a change can reach the view and the realtime player.
void PhotonSquadController::BeginOwnSquad() {
    Enter(CreateNewSquadModel(_myPlayer));
    _myPlayer->SetIsReady(true);
    if (_currentState == State::InBattleState) return;  // the answer was late; OnBattleEnded changes the state
    SetState(State::InSquadState);
}

// CurrentSquadID must already belong to the new squad. Leave is used here rather than LeaveSquad,
// so the game server gets no request about the old one.
void PhotonSquadController::Enter(engine::Owned<SquadModel> squad) {
    if (InSquad()) Leave();  // two requests have crossed
    // The name is kept as a copy, since a later server report may change CurrentSquadID while the
    // player is still in this room. With id 42 it is "squad_42".
    _squadRoomName = GetRoomName();
    _squad = std::move(squad);
    _hasHadSquad = true;
    LinkSquad(*_squad);
    // The model was filled before it was linked, so its earlier add events reached no view.
    RecalculateViewValidState();
}

// The command goes first: IsCaptain needs the model, and NotInSquadState disconnects the client. A
// postponed leave is cleared too, or it would hit the next squad.
void PhotonSquadController::Leave() {
    SendCommandToOthers(IsCaptain() ? Command::DISSOLVE_SQUAD : Command::Leave);
    _squadPlayersInBattle = false;
    _leaveAfterBattleAction.reset();
    _squad = nullptr;
    if (_squadView) _squadView->Reset();
    SetState(State::NotInSquadState);
}

// During a battle the reason is stored, and a later one replaces it. Otherwise the event is raised
// even if there was no squad to leave.
void PhotonSquadController::LeaveSquadWithReason(LeaveReasons reason) {
    if (_currentState == State::InBattleState) {
        _leaveAfterBattleAction = reason;
    } else {
        LeaveSquad();
        OnLeaveWithReasonEvent.Raise(reason);
    }
}

// ---- the view

void PhotonSquadController::SetSquadView(engine::Ref<SquadView> view) {
    _squadView = view;
    RecalculateViewValidState();
}

void PhotonSquadController::RecalculateViewValidState() {
    if (!_squadView) return;
    // Starting from an empty view keeps members from being shown twice when a view is set again.
    _squadView->Reset();
    if (!_squad) return;
    for (const Player& player : _squad->Players()) _squadView->OnAddPlayer(player);
    _squadView->OnCaptainChanged(_squad->Captain());
}

/// Each change goes to the view that is set when it happens, even if there was none when the squad began.
void PhotonSquadController::LinkSquad(SquadModel& squad) {
    // Turns a method of SquadView into a listener that looks up the view when the event comes.
    const auto forward = [this](void (SquadView::*method)(const Player&)) {
        return On(this, [this, method](const Player& player) {
            if (_squadView) std::invoke(method, *_squadView, player);
        });
    };
    squad.OnAddPlayer.Add(forward(&SquadView::OnAddPlayer));
    squad.OnRemovePlayer.Add(forward(&SquadView::OnRemovePlayer));
    squad.OnPlayerUpdated.Add(forward(&SquadView::OnPlayerUpdate));
    squad.OnCaptainChanged.Add(forward(&SquadView::OnCaptainChanged));
    squad.OnPlayerUpdated.Add(On<&PhotonSquadController::OnPlayerUpdated>(this));
    // The removed member may have been the last one missing. If 1 and 2 are in the room and 3 is
    // not, removing 3 ends the wait for the squad.
    squad.OnRemovePlayer.Add(On<&PhotonSquadController::NoteWhoIsBack>(this));
}

// ---- battles

void PhotonSquadController::StartBattle(BattleStart battle) {
    if (IsCaptain()) SendCommandToOthers(Command::GO_TO_BATTLE, realtime::Array{battle.mapId, battle.isRandomMap});
    _squadPlayersInBattle = InSquad();  // a lone player's battle says nothing about his next squad
    // Listeners still see the previous state here, as it changes on the next line.
    OnBattleStarted.Raise(battle);
    SetState(State::InBattleState);
}

void PhotonSquadController::OnBattleEnded() {
    // Leaving the squad during a battle has already set NotInSquadState, so the end of that battle
    // changes nothing more.
    if (_currentState == State::NotInSquadState || _currentState == State::InSquadState) return;
    if (IsCaptain() && _client->InRoom()) SendCommandToOthers(Command::BATTLE_CANCELED);
    SetState(InSquad() ? State::InSquadState : State::NotInSquadState);
    // The state must have changed first: in InBattleState, LeaveSquadWithReason would just store
    // the reason again.
    if (const auto reason = std::exchange(_leaveAfterBattleAction, std::nullopt)) LeaveSquadWithReason(*reason);
}

// ---- the members

/// Changes are also published while the client is still entering the room, as they would not be sent later.
void PhotonSquadController::OnPlayerUpdated(const Player& player) {
    if (*player == *MyPlayer()) PublishMyPlayer();
}

void PhotonSquadController::PublishMyPlayer() {
    _client->LocalPlayer().SetNickName(MyPlayer()->NickName());
    _client->LocalPlayer().SetCustomProperties(MyPlayer()->GetPlayerParameters());
}

// The local player is checked as well, so the flag stays set while this client is outside the
// room.
void PhotonSquadController::NoteWhoIsBack() {
    const auto isInRoom = [this](const Player& member) { return IsInCurrentRoom(member->ID); };
    if (std::ranges::all_of(Squad()->Players(), isInRoom)) _squadPlayersInBattle = false;
}

bool PhotonSquadController::IsInCurrentRoom(int playerId) const {
    const auto hasId = [&](const auto& player) { return PhotonPlayerModel::IdOf(*player) == playerId; };
    return _client->CurrentRoom() && std::ranges::any_of(_client->CurrentRoom()->Players(), hasId);
}

// The local removal does not wait for the server's answer to the kick.
void PhotonSquadController::DropPlayer(int id) {
    if (IsCaptain()) KickPlayer(id);
    Squad()->RemovePlayer(id);
}

// Checks 10 times at intervals of 3 seconds, so a member has about 30 seconds. One who returns
// after 7 seconds is found by the third check, at 9. The token must end with the squad, because
// Squad() is used after each pause.
engine::Flow PhotonSquadController::WaitPlayerReconnect(int id, engine::CancelToken) {
    for (int check = 0; check < RECONNECT_COUNT; ++check) {
        co_await engine::Seconds(RECONNECT_SECONDS_INTERVAL);
        if (!_client->InRoom() || !Squad()->ContainsPlayer(id) || IsInCurrentRoom(id)) co_return;
    }
    Log::Error(fmt::format("Player {0} disconnected", id));
    DropPlayer(id);
}

}  // namespace PhotonSquad
