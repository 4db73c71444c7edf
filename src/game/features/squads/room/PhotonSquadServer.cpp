// Keeps the squad in step with the game server, which calls it a platoon.
#include "game/common/logging/Log.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/features/squads/server/HttpInviteController.h"

using Novaru::Core::Analysis::Log;

namespace PhotonSquad {

/// The answer's profile update has set CurrentSquadID before the squad and its room are made.
engine::Flow PhotonSquadController::CreateSquadWithAction(engine::Callback<> action) {
    // While this is set, HandleSquadInfoUpdate takes the platoon's id from a report but does not
    // apply its member list.
    _requestInProgress = true;
    _needRemoveSquad = false;
    const auto answer = co_await _requests.Send("add/platoon", {{"roomName", GetRoomName()}, {"mapName", ""}});
    if (answer) {
        // Set again, because a LeaveSquad during the wait would have turned it to true.
        _needRemoveSquad = false;
        BeginOwnSquad();
    } else {
        // Even without a squad this sets _needRemoveSquad, so a platoon that the server reports
        // later can be withdrawn from.
        LeaveSquad();
        Log::Error("Не смог создать взвод");
        PlatoonRequests::TellRefusal(answer.error());
    }
    action();
    _requestInProgress = false;
}

void PhotonSquadController::JoinSquad(engine::Owned<SquadModel> squad) {
    if (!IsListed(MyPlayer()->ID) || CurrentState() == State::InBattleState) {
        LeaveSquadWithReason(LeaveReasons::Declined);
        // Sent separately, since LeaveSquadWithReason sends no request when there is no squad or a
        // battle is on.
        Withdraw(false);
        return;
    }
    _needRemoveSquad = false;
    // The squad and its room name must be in place before InSquadState is entered.
    Enter(std::move(squad));
    SetState(State::InSquadState);
}

void PhotonSquadController::LeaveSquad() {
    _needRemoveSquad = true;
    if (!InSquad()) return;
    // Read before Leave, which drops the model and so makes IsCaptain false.
    const bool wasCaptain = IsCaptain();
    Leave();
    Withdraw(wasCaptain);
}

// An owner dissolves the platoon, while another member leaves it by id. The flag is released after
// a failure too, so that the next report is handled.
engine::Flow PhotonSquadController::Withdraw(bool isOwner) {
    const PlatoonRequests::Fields membership{{"platoonId", std::to_string(CurrentSquadID)}};
    const auto answer = co_await (isOwner ? _requests.Send("remove", {}) : _requests.Send("player/leave", membership));
    if (isOwner && !answer) Log::Error("Не смог распустить взвод");
    _requestInProgress = false;
}

engine::Flow PhotonSquadController::KickPlayer(int id) {
    // Noted before the request, so that a report arriving before the answer does not count him as
    // lost.
    _kickedPlayerId = id;
    const auto answer = co_await _requests.Send("player/kick", {{"playerId", std::to_string(id)}});
    if (answer) {
        if (IsCaptain()) SendCommandToAll(Command::KICK, id);
        co_return;
    }
    Log::Error(fmt::format("Не смог выгнать игрока\n{}", engine::NameOf(answer.error().ServerError())));
    PlatoonRequests::TellRefusal(answer.error());
}

/// Each answer about platoons brings the list, also that to declining no invitation. One that fails is asked for again.
engine::Task<> PhotonSquadController::AskForMembers() {
    std::ignore = co_await _requests.Send("player/reject/invite", {{"platoonIds", "[]"}});
}

void PhotonSquadController::HandleSquadInfoUpdate(const engine::Json& platoons) {
    if (platoons.Size() == 0) {
        _serverList.clear();
        if (InSquad()) LeaveSquadWithReason(LeaveReasons::Dissolved);
        return;
    }
    const std::optional<PlatoonRecord> platoon = PlatoonRecord::Read(platoons[0]);
    if (!platoon) return;
    // The list is emptied even when a request is in progress, so nobody is listed until a later
    // report is applied.
    _serverList.clear();
    CurrentSquadID = platoon->id;
    if (_requestInProgress) return;

    _serverList = platoon->playerIds;
    if (InSquad()) {
        // Players() returns a copy, so members can be dropped inside the loop.
        for (const Player& member : Squad()->Players()) {
            if (IsListed(member->ID)) continue;
            // Worked out before DropPlayer, through which a captain's KickPlayer stores this id.
            // If 7 is absent and no kick was noted, he is lost; after the drop, _kickedPlayerId
            // would be 7 and hide that.
            const bool isLost = !IsInCurrentRoom(member->ID) && member->ID != _kickedPlayerId;
            DropPlayer(member->ID);
            if (isLost) OnPlayerLost.Raise(member);
        }
    } else if (_needRemoveSquad && _inviteController->CurrentStatus() == HttpInviteController::Status::None) {
        const bool isOwner = platoon->ownerId == MyPlayer()->ID;
        _requestInProgress = true;
        Withdraw(isOwner);
        const bool wasAlone = platoon->playerIds.size() < 2;
        // The event is raised at most once in a run, and not after a squad has been entered. A
        // first report with 3 players raises it; one with a single player does not, but still uses
        // up the chance.
        if (!std::exchange(_hasHadSquad, true) && !wasAlone)
            OnLeaveWithReasonEvent.Raise(isOwner ? LeaveReasons::Dissolved : LeaveReasons::GameClosed);
    }
}

}  // namespace PhotonSquad
