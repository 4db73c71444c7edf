/*
 * Runs the squad of the base class in step with the platoon that the game server keeps. Creating
 * and kicking wait for the server's consent before the base class acts, while leaving happens
 * locally first and is reported afterwards. Reports from the server come in through
 * HandleSquadInfoUpdate, which refreshes the id and the member list that JoinSquad checks. The two
 * flags keep those reports from interfering with a request under way and tell whether a platoon
 * that is still reported should be given up.
 */
#include "game/features/squads/server/HttpPhotonSquadController.h"

#include "game/common/logging/Log.h"
#include "game/features/squads/server/HttpInviteController.h"

using Novaru::Core::Analysis::Log;

HttpPhotonSquadController::HttpPhotonSquadController(Player myPlayer, HttpInviteController& inviteController,
                                                     PlatoonRequests::Processor& networkProcessor)
    : PhotonSquadController(std::move(myPlayer)), _inviteController(&inviteController), _requests(networkProcessor) {}

std::string HttpPhotonSquadController::GetRoomName(const PhotonPlayerModel&) const {
    return fmt::format("squad_{0}", CurrentSquadID);
}

/// The answer's profile update has set CurrentSquadID before the squad and its room are made.
engine::Flow HttpPhotonSquadController::CreateSquadWithAction(engine::Callback<> action) {
    // Must be set before the request: the update that arrives with the answer then only stores the
    // new id, and does not treat the new platoon as one to withdraw from.
    _requestInProgress = true;
    _needRemoveSquad = false;
    const auto answer =
        co_await _requests.Send("add/platoon", {{"roomName", GetRoomName(*MyPlayer())}, {"mapName", ""}});
    if (answer) {
        _needRemoveSquad = false;
        PhotonSquadController::CreateSquad();
    } else {
        // Also sets _needRemoveSquad again, even if there is no squad to leave.
        LeaveSquad();
        Log::Error("Не смог создать взвод");
        PlatoonRequests::TellRefusal(answer.error());
    }
    action();
    _requestInProgress = false;
}

void HttpPhotonSquadController::JoinSquad(engine::Owned<Model> squad) {
    if (!IsListed(MyPlayer()->ID) || CurrentState() == PhotonSquad::State::InBattleState) {
        LeaveSquadWithReason(LeaveReasons::Declined);
        // False sends "player/leave", so that only this player's membership ends.
        Withdraw(false);
        return;
    }
    _needRemoveSquad = false;
    PhotonSquadController::JoinSquad(std::move(squad));
}

void HttpPhotonSquadController::LeaveSquad() {
    _needRemoveSquad = true;
    if (!InSquad()) return;
    // Captaincy is read while the squad still exists, as it decides between disbanding the platoon
    // and merely leaving it.
    const bool wasCaptain = IsCaptain();
    PhotonSquadController::LeaveSquad();
    Withdraw(wasCaptain);
}

engine::Flow HttpPhotonSquadController::Withdraw(bool isOwner) {
    const PlatoonRequests::Fields membership{{"platoonId", std::to_string(CurrentSquadID)}};
    const auto answer = co_await (isOwner ? _requests.Send("remove", {}) : _requests.Send("player/leave", membership));
    if (isOwner && !answer) Log::Error("Не смог распустить взвод");
    // Cleared whatever the answer, so that a later report of the same platoon can start another
    // withdrawal.
    _requestInProgress = false;
}

engine::Flow HttpPhotonSquadController::Kick(int id) {
    const auto answer = co_await _requests.Send("player/kick", {{"playerId", std::to_string(id)}});
    if (answer) co_return PhotonSquadController::KickPlayer(id);
    Log::Error(fmt::format("Не смог выгнать игрока\n{}", engine::NameOf(answer.error().ServerError())));
    PlatoonRequests::TellRefusal(answer.error());
}

void HttpPhotonSquadController::HandleSquadInfoUpdate(const engine::Json& platoons) {
    if (platoons.Size() == 0) {
        _serverList.clear();
        if (InSquad()) LeaveSquadWithReason(LeaveReasons::Dissolved);
        return;
    }
    const std::optional<PlatoonRecord> platoon = PlatoonRecord::Read(platoons[0]);
    // An unreadable platoon leaves the previous id and list as they were.
    if (!platoon) return;
    // The list is emptied even during a request, so nobody counts as listed until a report comes
    // in after it.
    _serverList.clear();
    CurrentSquadID = platoon->id;
    if (_requestInProgress) return;

    _serverList = platoon->playerIds;
    if (InSquad()) {
        for (const Player& member : Squad()->Players())
            if (!IsListed(member->ID)) DropPlayer(member->ID);
    } else if (_needRemoveSquad && _inviteController->CurrentStatus() == HttpInviteController::Status::None) {
        // The server still reports a platoon that the client has given up, and no invitation is
        // being answered. The flag keeps the next report from sending a second withdrawal.
        _requestInProgress = true;
        Withdraw(platoon->ownerId == MyPlayer()->ID);
    }
}
