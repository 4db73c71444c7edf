#include "game/features/squads/server/HttpPhotonSquadController.h"

#include "game/common/logging/Log.h"
#include "game/features/squads/server/HttpInviteController.h"

using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Network::NetworkError;

HttpPhotonSquadController::HttpPhotonSquadController(Player myPlayer, HttpInviteController& inviteController,
                                                     PlatoonRequests::Processor& networkProcessor)
    : PhotonSquadController(std::move(myPlayer)), _inviteController(&inviteController), _requests(networkProcessor) {}

std::string HttpPhotonSquadController::GetRoomName(const PhotonPlayerModel&) const {
    return fmt::format("squad_{0}", CurrentSquadID);
}

/// The answer's profile update has set CurrentSquadID before the squad and its room are made.
void HttpPhotonSquadController::CreateSquadWithAction(const engine::Callback<>& action) {
    const auto onCreated = [this, action] {
        _needRemoveSquad = false;
        PhotonSquadController::CreateSquad();
        action();
        _requestInProgress = false;
    };
    const auto onRefused = [this, action](const NetworkError& error) {
        LeaveSquad();
        Log::Error("Не смог создать взвод");
        PlatoonRequests::TellRefusal(error);
        action();
        _requestInProgress = false;
    };
    _requestInProgress = true;
    _needRemoveSquad = false;
    _requests.Send("add/platoon", {{"roomName", GetRoomName(*MyPlayer())}, {"mapName", ""}}, On(this, onCreated),
                   On(this, onRefused));
}

void HttpPhotonSquadController::JoinSquad(engine::Owned<Model> squad) {
    if (!IsListed(MyPlayer()->ID) || CurrentState() == PhotonSquad::State::InBattleState) {
        LeaveSquadWithReason(LeaveReasons::Declined);
        return Withdraw(false);
    }
    _needRemoveSquad = false;
    PhotonSquadController::JoinSquad(std::move(squad));
}

void HttpPhotonSquadController::LeaveSquad() {
    _needRemoveSquad = true;
    if (!InSquad()) return;
    const bool wasCaptain = IsCaptain();
    PhotonSquadController::LeaveSquad();
    Withdraw(wasCaptain);
}

void HttpPhotonSquadController::Withdraw(bool isOwner) {
    const auto onDone = On(this, [this] { _requestInProgress = false; });
    const auto onNotRemoved = On(this, [this] {
        Log::Error("Не смог распустить взвод");
        _requestInProgress = false;
    });
    if (isOwner) _requests.Send("remove", {}, onDone, onNotRemoved);
    else _requests.Send("player/leave", {{"platoonId", std::to_string(CurrentSquadID)}}, onDone, onDone);
}

void HttpPhotonSquadController::KickPlayer(int id) {
    const auto onRefused = [](const NetworkError& error) {
        Log::Error(fmt::format("Не смог выгнать игрока\n{}", engine::NameOf(error.ServerError())));
        PlatoonRequests::TellRefusal(error);
    };
    _requests.Send("player/kick", {{"playerId", std::to_string(id)}},
                   On(this, [this, id] { PhotonSquadController::KickPlayer(id); }), On(this, onRefused));
}

void HttpPhotonSquadController::HandleSquadInfoUpdate(const engine::Json& platoons) {
    if (platoons.Size() == 0) {
        _serverList.clear();
        if (InSquad()) LeaveSquadWithReason(LeaveReasons::Dissolved);
        return;
    }
    const std::optional<PlatoonRecord> platoon = PlatoonRecord::Read(platoons[0]);
    if (!platoon) return;
    _serverList.clear();
    CurrentSquadID = platoon->id;
    if (_requestInProgress) return;

    _serverList = platoon->playerIds;
    if (InSquad()) {
        for (const Player& member : Squad()->Players())
            if (!IsListed(member->ID)) DropPlayer(member->ID);
    } else if (_needRemoveSquad && _inviteController->CurrentStatus() == HttpInviteController::Status::None) {
        _requestInProgress = true;
        Withdraw(platoon->ownerId == MyPlayer()->ID);
    }
}
