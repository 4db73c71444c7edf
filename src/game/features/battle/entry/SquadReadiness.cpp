#include "game/features/battle/entry/SquadReadiness.h"

#include "game/features/matchmaking/SquadFacade.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using namespace PhotonSquad;

COMPONENT(SquadReadiness);

void SquadReadiness::OnWake() { _client->onEvent.Add(engine::On<&SquadReadiness::OnEvent>(this)); }

engine::Task<> SquadReadiness::WaitSquadPlayersAsync() {
    const std::vector<int> members = SquadFacade::PlayerIds();
    if (members.size() <= 1) co_return;
    _awaitedMembers = {members.begin(), members.end()};
    _allSquadPlayersAreReady = false;
    Send(Command::READY, true);
    if (const auto room = _client->CurrentRoom()) room->SetIsVisible(true);  // the members look for it in the lobby
    co_await engine::Until([this] { return _allSquadPlayersAreReady; });
}

/// The sender is the one whom the server names, not the one whom the command claims.
void SquadReadiness::OnEvent(const realtime::EventData& event) {
    if (event.code != SQUAD_COMMANDS_EVENT_CODE || _allSquadPlayersAreReady || !_client->CurrentRoom()) return;
    const auto* message = event.CustomData().As<SendData>();
    const auto sender = _client->CurrentRoom()->GetPlayer(event.sender);
    if (!message || !sender || sender->UserId() != std::to_string(message->senderID)) return;
    if (!SquadFacade::ContainsPlayer(message->senderID)) return;

    if (message->command == Command::READY) return OnReady(message->senderID);
    const int* team = message->data.As<int>();
    if (message->command == Command::START_BATTLE && team && message->senderID == SquadFacade::Instance->CaptainId()) {
        GameManager::Instance->ChangeTeam(*team);
        _allSquadPlayersAreReady = true;
    }
}

void SquadReadiness::OnReady(int memberId) {
    if (!SquadFacade::IsCaptain()) {
        if (memberId == SquadFacade::Instance->CaptainId()) Send(Command::READY, false);
    } else if (_awaitedMembers.erase(memberId) > 0 && _awaitedMembers.empty()) {
        Send(Command::START_BATTLE, true, GameManager::MatchedTeam());
    }
}

void SquadReadiness::Send(Command command, bool isForMeToo, realtime::Value data) {
    _client->RaiseEvent(SQUAD_COMMANDS_EVENT_CODE,
                        realtime::Custom{SendData{_profileInfo->profileId, command, std::move(data)}},
                        {isForMeToo ? realtime::Receivers::All : realtime::Receivers::Others, {}});
}
