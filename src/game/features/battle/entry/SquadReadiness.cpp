#include "game/features/battle/entry/SquadReadiness.h"

#include "game/common/localization/Localizer.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/SquadNames.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using namespace PhotonSquad;
using RoomProperties::SQUAD_CAPTAIN;

COMPONENT(SquadReadiness);

namespace {
constexpr double SECONDS_UNTIL_EXPLAINED = 5, LONGEST_WAIT_AFTER_PAYING = 20;
}

void SquadReadiness::OnWake() {
    _client->onEvent.Add(engine::On<&SquadReadiness::OnEvent>(this));
    _client->onJoinedRoom.Add(engine::On<&SquadReadiness::MarkRoom>(this));
    _client->onPlayerEnteredRoom.Add(engine::On<&SquadReadiness::OnPlayerEntered>(this));
    _client->onPlayerLeftRoom.Add(engine::On<&SquadReadiness::OnPlayerLeft>(this));
}

/// The members find their captain's room by his id. One that he has created bears it already, and keeps strangers out.
void SquadReadiness::MarkRoom() {
    if (!SquadFacade::IsCaptain() || SquadFacade::Players().size() <= 1) return;
    const auto room = _client->CurrentRoom();
    const int captainId = SquadFacade::Captain()->ID;
    _hasMarkedRoom = realtime::ValueOr(room->CustomProperties(), SQUAD_CAPTAIN, 0) != captainId;
    if (_hasMarkedRoom) room->SetCustomProperties({{SQUAD_CAPTAIN, captainId}});
}

/// Opens a room again to players outside the squad, if the captain had only joined it.
void SquadReadiness::UnmarkRoom() {
    if (std::exchange(_hasMarkedRoom, false)) _client->CurrentRoom()->SetCustomProperties({{SQUAD_CAPTAIN, {}}});
}

std::vector<std::string> SquadReadiness::StatusLines() const {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || !SquadFacade::InSquad()) return {};
    int beside = 0;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        beside += unit && unit->TeamId() == own->TeamId() && SquadFacade::ContainsPlayer(unit->Data().profileId);
    return {fmt::format("squad: members={} onMySide={}", SquadFacade::Players().size(), beside)};
}

engine::Task<> SquadReadiness::WaitSquadPlayersAsync() {
    const std::vector<int> members = SquadFacade::PlayerIds();
    if (members.size() <= 1) co_return;
    _awaitedMembers = {members.begin(), members.end()};
    for (const int gone : _goneMembers) _awaitedMembers.erase(gone);
    _allSquadPlayersAreReady = false;
    SquadFacade::SquadController->SendCommandToAll(Command::READY);
    if (const auto room = _client->CurrentRoom()) room->SetIsVisible(true);  // the members look for it in the lobby
    for (double waited = 0; !_allSquadPlayersAreReady; waited += SECONDS_UNTIL_EXPLAINED) {
        if (_hasSetOut && waited >= LONGEST_WAIT_AFTER_PAYING) break;
        co_await engine::AnyOf(engine::Until([this] { return _allSquadPlayersAreReady; }),
                               engine::Seconds(SECONDS_UNTIL_EXPLAINED));
        if (!_allSquadPlayersAreReady) ShowWhoIsMissing();
    }
    if (!std::exchange(_allSquadPlayersAreReady, true) && SquadFacade::IsCaptain()) BeginBattle();
    _hasBegun = std::exchange(_hasSetOut, true);
}

void SquadReadiness::BeginBattle() {
    SquadFacade::SquadController->SendCommandToAll(Command::START_BATTLE, GameManager::MatchedTeam());
    UnmarkRoom();
}

std::string SquadReadiness::MissingMembers() const {
    if (_allSquadPlayersAreReady || !SquadFacade::IsCaptain()) return "";
    std::vector<std::string> names;
    for (const int id : _awaitedMembers)
        if (const auto member = SquadFacade::GetPlayerByID(id)) names.push_back(SquadNames::Plain(*member));
    return fmt::to_string(fmt::join(names, ", "));
}

void SquadReadiness::ShowWhoIsMissing() const {
    const Localizer& texts = *Localizer::Instance;
    BattleGUI::SetStatusText(SquadFacade::IsCaptain() ? texts.GetText("lblSquadMissing", MissingMembers())
                                                      : texts.GetText("lblSquadWaiting"));
}

/// The sender's id is taken from the server, as the one inside the command could be false.
void SquadReadiness::OnEvent(const realtime::EventData& event) {
    if (event.code != SQUAD_COMMANDS_EVENT_CODE || !_client->CurrentRoom()) return;
    if (_allSquadPlayersAreReady && !_hasBegun) return;
    const auto* message = event.CustomData().As<SendData>();
    const auto sender = _client->CurrentRoom()->GetPlayer(event.sender);
    if (!message || !sender || sender->UserId() != std::to_string(message->senderID)) return;
    if (!SquadFacade::ContainsPlayer(message->senderID)) return;

    if (message->command == Command::READY) return OnReady(message->senderID);
    if (_allSquadPlayersAreReady) return;
    const int* team = message->data.As<int>();
    if (message->command == Command::START_BATTLE && team && message->senderID == SquadFacade::Captain()->ID) {
        GameManager::Instance->ChangeTeam(*team);
        _allSquadPlayersAreReady = true;
    }
}

void SquadReadiness::OnReady(int memberId) {
    if (!SquadFacade::IsCaptain()) {
        if (memberId == SquadFacade::Captain()->ID) SquadFacade::SquadController->SendCommandToOthers(Command::READY);
    } else if (_awaitedMembers.erase(memberId) > 0 && _awaitedMembers.empty()) {
        BeginBattle();
    }
}

/// The captain waits again for a member who comes back in time.
void SquadReadiness::OnPlayerEntered(realtime::Player& player) {
    const auto memberId = PhotonPlayerModel::IdOf(player);
    if (!memberId || _goneMembers.erase(*memberId) == 0) return;
    if (!_allSquadPlayersAreReady && SquadFacade::ContainsPlayer(*memberId)) _awaitedMembers.insert(*memberId);
}

/// The captain no longer waits for him; otherwise all the others would be thrown out for waiting too long. A captain
/// who leaves before the squad has set out looks for a better room, and his members do the same.
void SquadReadiness::OnPlayerLeft(realtime::Player& player) {
    const auto memberId = PhotonPlayerModel::IdOf(player);
    if (!memberId || !SquadFacade::InSquad()) return;
    if (!SquadFacade::IsCaptain()) {
        if (*memberId == SquadFacade::Captain()->ID && !_allSquadPlayersAreReady && !_hasSetOut)
            Disconnect::BattleConnectManager::Instance->BeginAnew("CaptainHasLeft");
        return;
    }
    _goneMembers.insert(*memberId);
    if (!_allSquadPlayersAreReady) OnReady(*memberId);
}
