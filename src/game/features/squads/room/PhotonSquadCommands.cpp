// The commands that the members of a squad send each other in the room that they share.
#include "game/features/squads/IBattleDeparture.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "realtime/Client.h"

namespace PhotonSquad {

void PhotonSquadController::Send(Command command, realtime::Value data, bool isForMeToo) {
    _client->RaiseEvent(SQUAD_COMMANDS_EVENT_CODE, realtime::Custom{SendData{MyPlayer()->ID, command, std::move(data)}},
                        {isForMeToo ? realtime::Receivers::All : realtime::Receivers::Others, {}});
    _client->SendAllOutgoingCommands();
}

/// Takes the sender from the server's event: the id in the command itself could be forged.
void PhotonSquadController::OnEvent(const realtime::EventData& event) {
    if (event.code != SQUAD_COMMANDS_EVENT_CODE || !InSquad() || !_client->CurrentRoom()) return;
    const auto* message = event.CustomData().As<SendData>();
    const auto sender = _client->CurrentRoom()->GetPlayer(event.sender);
    if (!message || !sender || PhotonPlayerModel::IdOf(*sender) != message->senderID) return;
    if (!Squad()->ContainsPlayer(message->senderID)) return;

    const bool isFromCaptain = message->senderID == Squad()->Captain()->ID;
    ObeyMember(*message);
    if (isFromCaptain) ObeyCaptain(*message);
}

void PhotonSquadController::ObeyMember(const SendData& message) {
    const int* playerId = message.data.As<int>();
    const bool* isReady = message.data.As<bool>();
    switch (message.command) {
        case Command::NOT_ENOUGH_FUEL:
            if (playerId && Squad()->ContainsPlayer(*playerId)) OnPlayerNotEnoughFuel.Raise(*playerId);
            return;
        case Command::CHANGE_READINESS:
            if (isReady) Squad()->GetPlayerByID(message.senderID)->SetIsReady(*isReady);
            return;
        case Command::Leave: return Squad()->RemovePlayer(message.senderID);
        default: return;
    }
}

/// A changed game of his must not cost the member his fuel: it could take him into battle after battle, or out of one.
void PhotonSquadController::ObeyCaptain(const SendData& message) {
    const int* playerId = message.data.As<int>();
    const bool namesMe = playerId && *playerId == MyPlayer()->ID;
    const bool isInSquadRoom = _client->CurrentRoom()->Name() == SquadRoomName();
    switch (message.command) {
        case Command::PREPARE_TO_BATTLE: return isInSquadRoom ? SetState(State::BattlePreparingState) : void();
        case Command::BATTLE_CANCELED: return isInSquadRoom ? OnBattleEnded() : void();
        case Command::GO_TO_BATTLE: return isInSquadRoom && MyPlayer()->IsReady() ? GoToBattle(message.data) : void();
        case Command::DISSOLVE_SQUAD: return LeaveSquadWithReason(LeaveReasons::Dissolved);
        case Command::KICK: return namesMe ? LeaveSquadWithReason(LeaveReasons::Kicked) : void();
        case Command::DECLINE_PLAYER: return namesMe ? LeaveSquadWithReason(LeaveReasons::Declined) : void();
        default: return;
    }
}

void PhotonSquadController::GoToBattle(const realtime::Value& data) {
    const auto* list = data.As<realtime::Array>();
    const auto departure = IBattleDeparture::Current;
    if (!list || list->size() != 2 || !departure) return;
    const int* mapId = list->front().As<int>();
    const bool* isRandomMap = list->back().As<bool>();
    if (!mapId || !isRandomMap || !departure->IsEnabledMap(*mapId)) return;

    StartBattle({*mapId, *isRandomMap});
    if (!departure->IsBattleEntering()) OnBattleEnded();  // the hangar has refused, for lack of fuel
}

}  // namespace PhotonSquad
