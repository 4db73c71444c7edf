#include "game/features/battle/entry/RoomKeeper.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/wire/TankData.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using namespace RoomProperties;
using engine::On;

COMPONENT(RoomKeeper);

namespace {
constexpr int MASTER_PRIORITY = 2;
/// Two clients' clocks differ by up to half a round trip, so a room may seem to lie this far in the future.
constexpr double CLOCK_TOLERANCE = 1;
}  // namespace

void RoomKeeper::OnWake() {
    Dispatcher::Subscribe(EventId::NowImMaster, On<&RoomKeeper::OnImMaster>(this), MASTER_PRIORITY);
    Dispatcher::Subscribe(EventId::FirstRequestToMaster, On<&RoomKeeper::OnFirstRequestToMaster>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&RoomKeeper::RecalcCountryMembers>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&RoomKeeper::RecalcCountryMembers>(this));
    _client->onPlayerLeftRoom.Add(On<&RoomKeeper::OnPlayerLeft>(this));
    _client->onRoomPropertiesUpdate.Add(On<&RoomKeeper::OnRoomPropertiesUpdate>(this));
}

void RoomKeeper::OnImMaster(bool isCreator) {
    if (isCreator) GameManager::Instance->isRoomCreator = true;
    else WatchRoomAge();
}

/// Each place that is granted may cost a bot, so only players who still need one are counted, and each once.
void RoomKeeper::OnFirstRequestToMaster(const EventInfo_U& request) {
    const TankData& player = *request[0].As<TankData>();
    if (!_client->IsMasterClient() || BattleController::FindVehicle(player.playerId)) return;
    std::vector<int> mates;
    for (const realtime::Value& mate : request.objects | std::views::drop(1)) {
        const int* actor = mate.As<int>();
        if (!actor || *actor == player.playerId || std::ranges::count(mates, *actor) > 0) continue;
        if (_client->CurrentRoom()->GetPlayer(*actor) && !BattleController::FindVehicle(*actor))
            mates.push_back(*actor);
    }
    // He is counted from now on, since other players may request a team before his unit exists.
    _matchMaker->AwaitTeam(player.playerId, mates);
    const int team = _matchMaker->GetTeamForNewPlayer(player, mates);
    Dispatcher::Send(EventId::TakeYourTeamId, EventInfo_I(team), Dispatcher::EventTargetType::ToSpecific,
                     player.playerId);
    if (team == GameManager::NO_TEAM) return;
    // A squad appears at one moment, before its members see each other, so each gets a point of his own.
    mates.push_back(player.playerId);
    for (const int mate : mates)
        if (mate != _client->LocalPlayer().ActorNumber()) SpawnPoints::Instance->SendFreePoint(mate, team);
}

/// He may have been given a team without having got as far as a unit.
void RoomKeeper::OnPlayerLeft(realtime::Player& player) {
    if (_matchMaker->Forget(player.ActorNumber())) RecalcCountryMembers();
}

void RoomKeeper::RecalcCountryMembers() {
    if (BattleController::IsBattleFinished() || !_client->InRoom() || !_client->IsMasterClient()) return;
    const auto room = _client->CurrentRoom();
    std::vector<Matchmaking::RoomCountryInfo> teams = Teams(room->CustomProperties());
    const std::array<int, 2> counts = _matchMaker->CountTeamMembers(true);
    for (std::size_t team = 0; team < std::min(teams.size(), counts.size()); ++team) teams[team].players = counts[team];
    room->SetCustomProperties({{TEAMS, ToArray(teams)}});
}

void RoomKeeper::OnRoomPropertiesUpdate(const realtime::Table& changes) {
    if (changes.contains(TIME_CREATED)) WatchRoomAge();
}

void RoomKeeper::WatchRoomAge() {
    _ageWatch.Stop();
    _ageWatch = CheckIfRoomIsOld();
}

/// Shows a room that its creator has left before his battle had opened. One that he has not even dated counts as old.
engine::Routine RoomKeeper::CheckIfRoomIsOld() {
    const auto room = _client->CurrentRoom();
    if (!room || !room->IsOpen()) co_return;
    const double createdAt = realtime::ValueOr(room->CustomProperties(), TIME_CREATED, -double(INFINITY));
    Novaru::Core::Analysis::Log::Debug(
        this, fmt::format("roomCreatedAt: {0}; PhotonNetwork.Time: {1}; ", createdAt, _client->Time()),
        {.color = "#DDA0DD", .mark = "[BATTLE]"});

    while (room && _client->IsMasterClient()) {
        const double age = _client->Time() - createdAt;
        if (!(age >= -CLOCK_TOLERANCE && age <= _gameData->rules.BattleRoomLifetime * 60)) {
            room->SetIsVisible(false);
            room->SetIsOpen(false);
            co_return;
        }
        if (GameManager::BattleOptionsReceived()) room->SetIsVisible(true);
        co_await engine::Seconds(1);
    }
}
