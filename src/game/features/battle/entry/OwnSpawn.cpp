/*
 * Takes the local player from joining a room to driving his own unit in it. Joining starts one
 * coroutine that waits for a usable server clock, describes the unit, obtains a team, reports the
 * battle to the game server and creates the unit. A step that answers false has already sent the
 * player elsewhere, so the coroutine just ends. The team travels through the manager's
 * matchedTeam: a request marks it as pending, and the master's answer, which arrives as an event,
 * replaces that mark.
 */
#include "game/features/battle/entry/OwnSpawn.h"

#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleSingleton.h"
#include "game/features/battle/entry/SquadReadiness.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/PlayerStat.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/config/GameData.h"
#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/BattleInventory.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/MainVehicle.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using Disconnect::BattleConnectManager;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::UnitsData::Common::ParameterTable;
using Novaru::Core::UnitsData::Common::UnitParameter;
using Novaru::LiteralKeys::StatisticKey;

COMPONENT(OwnSpawn, _manager, _squad);

namespace {
constexpr double MAX_SECONDS_WAITING_CORRECT_PHOTON_TIME = 5;
constexpr double MAX_ENTER_ROOM_WAITING = 6, LATEST_OPPONENT = 1;
constexpr double LEAST_USABLE_TIME = 0.0001;
constexpr const char *NO_RESPONSE = "NoResponseFromMaster", *NO_PLACE = "NoPlaceInRoomForPlayer";

std::string KeyOf(StatisticKey figure) { return std::string(Novaru::LiteralKeys::StatisticType::GetKey(figure)); }

// matchedTeam can also hold NO_TEAM or TEAM_REQUESTED, and neither may pass as a team.
bool IsTeam(int teamId) { return teamId == 0 || teamId == 1; }

/// Makes the unit's effects now, so that the first shot does not stall a frame.
void PreWarmBattlePools(const VehicleController& unit) {
    constexpr int HITS_AND_SHOTS = 3, EXPLOSIONS = 2;
    for (const std::string& path : {unit.HitPrefabPath(), unit.TerrainHitPrefabPath(), unit.ShotPrefabPath()})
        Pool::PoolManager::PreWarm(path, HITS_AND_SHOTS);
    Pool::PoolManager::PreWarm(unit.ExplosionPrefabPath(), EXPLOSIONS);
}
}  // namespace

void OwnSpawn::OnWake() {
    Dispatcher::Subscribe(EventId::PhotonJoinedRoom, On<&OwnSpawn::OnPhotonJoinedRoom>(this));
    Dispatcher::Subscribe(EventId::TakeYourTeamId, On<&OwnSpawn::OnTeamIdReceived>(this));
    // An entry that is still waiting must not go on to spawn a unit once the connection is gone.
    _client->onDisconnected.Add(On(this, [this] { _inRoom.Cancel(); }));
}

void OwnSpawn::OnPhotonJoinedRoom() {
    _client->FetchServerTimestamp();
    // ReportBattleStart later measures from this moment how long the entry has taken.
    _manager->myJoinRoomTime = _client->Time();
    // ReportBattleStart dereferences this inventory, so it has to be set before the coroutine
    // starts.
    BattleController::SetBattleInventory(BattleInventory::GetBattleInventoryDic(*_gameData, *_profileInfo));
    // Ends the entry into an earlier room before a new token is handed out, so that two entries do
    // not run side by side.
    _inRoom.Cancel();
    OwnFirstSpawn(_inRoom.Token());
}

engine::Flow OwnSpawn::OwnFirstSpawn(engine::CancelToken) {
    try {
        if (!co_await WaitForServerTime()) co_return;
        // The creation time is taken from the server clock, which is why this waits until the
        // clock is usable.
        if (_manager->isRoomCreator)
            _client->CurrentRoom()->SetCustomProperties({{RoomProperties::TIME_CREATED, _client->Time()}});
        const TankData unit = PrepareVehicleData();
        // This is the mark that IsMasterComing looks for when this player is the master of someone
        // else's room.
        _client->LocalPlayer().SetCustomProperties({{KeyOf(StatisticKey::Existance), true}});
        co_await engine::NextFrame();  // the units of players who were in the room before exist by then
        if (!co_await AssignTeam(unit) || !co_await ReportBattleStart()) co_return;
        // His captain has named none.
        if (IsTeam(_manager->matchedTeam) || co_await RequestTeamFromMaster(unit)) SpawnVehicle(unit);
    } catch (const std::exception& failure) {
        Log::Error(this, fmt::format("OwnFirstSpawnAsync failed: {}", failure.what()));
    }
}

engine::Task<bool> OwnSpawn::WaitForServerTime() {
    co_await engine::AnyOf(engine::Until([this] { return _client->Time() > LEAST_USABLE_TIME; }),
                           engine::Seconds(MAX_SECONDS_WAITING_CORRECT_PHOTON_TIME));
    // The wait ends in the same way for a usable clock and for a timeout, so the clock itself has
    // to tell which it was.
    if (_client->Time() > LEAST_USABLE_TIME) co_return true;
    Log::Error(this,
               fmt::format("PhotonNetwork.Time ({0}) incorrect after {1} seconds", _client->Time(),
                           MAX_SECONDS_WAITING_CORRECT_PHOTON_TIME),
               {.color = "#FB9898", .mark = "[BATTLE]"});
    GameManager::ReturnToHangar();
    co_return false;
}

// Describes the chosen vehicle and its player. The team is left open, since it is not known yet;
// SpawnVehicle fills it in and takes over the parameters again.
TankData OwnSpawn::PrepareVehicleData() const {
    const ProfileInfo& profile = *_profileInfo;
    TankData unit;
    // The actor number belongs to the current room, so the unit can be described only after
    // joining, and anew for each room. The profile id identifies the player beyond it.
    unit.playerId = _client->LocalPlayer().ActorNumber();
    unit.profileId = profile.profileId;
    unit.playerName = profile.PlayerName();
    unit.playerLevel = profile.Level();
    unit.newbie = profile.IsNewbie();
    unit.vip = profile.IsPlayerVIP();
    unit.country = profile.CountryCode();
    unit.hideMyFlag = profile.isHideMyFlag;
    unit.clanName = profile.Clan() ? profile.Clan()->Name : "";
    unit.socialPlatform = SocialSettings::Platform();
    unit.socialUID = SocialSettings::GetSocialService().Uid();
    unit.takenDamageRatio = 1;
    unit.UpdateTankData(MainVehicle::Chosen->mainVehicleParameters, MainVehicle::Chosen->vehicleUpgrades);
    if (const auto& crew = MainVehicle::Chosen->crewUpgrades) unit.SetCrewData(&*crew);
    return unit;
}

// ---- the team

engine::Task<bool> OwnSpawn::AssignTeam(TankData unit) {
    // A deathmatch puts everyone into team 0. In a team battle, true does not yet promise a team:
    // a squad member who is not the captain returns without one, and OwnFirstSpawn asks the master
    // for him later if matchedTeam is still no team by then.
    if (!BattleController::Instance->IsTeamMode()) {
        _manager->ChangeTeam(0);
        co_return co_await FindOpponents();
    }
    if (SquadFacade::InSquad() && SquadFacade::IsCaptain() && !co_await FindMaster(unit)) co_return false;
    // The captain's final request comes after this wait because SendTeamRequest can list only
    // those mates who are already in the room.
    co_await _squad->WaitSquadPlayersAsync();
    if (SquadFacade::InSquad() && !SquadFacade::IsCaptain()) co_return true;  // the captain will name it
    co_return co_await RequestTeamFromMaster(unit);
}

/// In a deathmatch nobody asks the master, but one who plays has brought a soldier and bots, who are there at once.
/// Only a friend who has come in the same moment is still on his way. False if the map stays empty.
engine::Task<bool> OwnSpawn::FindOpponents() {
    // The room counts as played if this client is the master or if any vehicle exists.
    const auto isPlayed = [this] { return _client->IsMasterClient() || !BattleController::allVehicles->empty(); };
    if (!_gameData->bots.isBotsEnabled || SquadFacade::InSquad()) co_return true;
    co_await engine::AnyOf(engine::Until(isPlayed), engine::Seconds(LATEST_OPPONENT));
    // A master who has marked his existence gets up to 6 seconds more, so the wait lasts about 7
    // seconds at the longest. Without the mark it ends after 1 second.
    if (!isPlayed() && IsMasterComing())
        co_await engine::AnyOf(engine::Until(isPlayed), engine::Seconds(MAX_ENTER_ROOM_WAITING));
    // A lost room also gives true, because LeaveSilentMaster needs a current room whose name it
    // can avoid.
    if (isPlayed() || !_client->InRoom()) co_return true;
    LeaveSilentMaster();
    co_return false;
}

/// Each game says so before it asks the game server for its battle.
bool OwnSpawn::IsMasterComing() const {
    // No room, no master or no mark all mean that nobody is coming.
    const auto room = _client->CurrentRoom();
    const auto master = room ? room->GetPlayer(room->MasterClientId()) : nullptr;
    return master && realtime::ValueOr(master->CustomProperties(), KeyOf(StatisticKey::Existance), false);
}

/// A captain also asks before his squad has come together, while all can still move to another room.
engine::Task<bool> OwnSpawn::FindMaster(TankData unit) {
    if (_client->IsMasterClient()) co_return true;
    const bool isThere = co_await RequestTeamFromMaster(unit);
    // Drops the team from this first request; the binding one follows when the squad is together.
    // Until then matchedTeam is not pending, so OnTeamIdReceived ignores a late answer.
    _manager->ChangeTeam(GameManager::NO_TEAM);
    co_return isThere;
}

/// A master who leaves may take the request with him, so his successor is asked anew.
engine::Task<bool> OwnSpawn::RequestTeamFromMaster(TankData unit) {
    // Actor numbers start at 1, so 0 matches no master and the first pass of the loop sends a
    // request.
    int askedMaster = 0;
    const auto isAsked = [this] { return _manager->matchedTeam == GameManager::TEAM_REQUESTED; };
    const auto hasNewMaster = [&] {
        const auto room = _client->CurrentRoom();
        return room && room->MasterClientId() != askedMaster;
    };
    // Must precede the request, since OnTeamIdReceived accepts an answer only while this mark is
    // set.
    _manager->ChangeTeam(GameManager::TEAM_REQUESTED);
    // Each master is asked once and has 6 seconds. If master 3 leaves and 5 takes over, the wait
    // breaks off and 5 is asked with a fresh 6 seconds. If 3 stays silent, hasNewMaster is false
    // and the loop ends with the mark still set. It also ends when the room is gone.
    while (isAsked() && hasNewMaster()) {
        askedMaster = _client->CurrentRoom()->MasterClientId();
        SendTeamRequest(unit);
        co_await engine::AnyOf(engine::Until([&] { return !isAsked() || hasNewMaster(); }),
                               engine::Seconds(MAX_ENTER_ROOM_WAITING));
    }
    if (IsTeam(_manager->matchedTeam)) co_return true;
    // NO_TEAM means that the master has answered but has no place; a mark that is still pending
    // means that no answer came.
    const bool isAnswered = _manager->matchedTeam == GameManager::NO_TEAM;
    // Outside a room only a disconnect is possible, since looking for another one reads the
    // current room's name.
    if (!_client->InRoom()) DisconnectFor(isAnswered ? NO_PLACE : NO_RESPONSE);
    else if (isAnswered) LookForAnotherRoom(NO_PLACE);
    else LeaveSilentMaster();
    co_return false;
}

/// Other rooms may have the same silent master, so the player's own is the only one that surely answers.
void OwnSpawn::LeaveSilentMaster() {
    Matchmaking::MatchMaker::Instance->OpenOwnRoomNext();
    LookForAnotherRoom(NO_RESPONSE);
}

/// The player notices nothing but a longer wait. His squad follows him, unless its battle has already been paid for.
void OwnSpawn::LookForAnotherRoom(const std::string& cause) {
    using Matchmaking::MatchMaker;
    // Has to happen before the new search begins, or the search could lead straight back into this
    // room.
    MatchMaker::Instance->AvoidRoom(_client->CurrentRoom()->Name(), MatchMaker::A_WHILE);
    if (_squad->HasSetOut()) return DisconnectFor(cause);
    Log::Warning(this, fmt::format("The battle begins in another room: {}", cause));
    BattleConnectManager::Instance->BeginAnew(cause);
}

void OwnSpawn::SendTeamRequest(const TankData& unit) {
    // The request holds the unit first, then the actor numbers of squad mates who are present.
    // With mates 71 and 72, of whom only 72 is here as actor 4, it holds the unit and 4. User ids
    // are text, so the mates' numbers are converted for the comparison.
    EventInfo_U request(realtime::Array{realtime::Custom{unit}});
    for (const auto& player : _client->CurrentRoom()->OtherPlayers())
        for (const int mate : SquadFacade::PlayerIds())
            if (player->UserId() == std::to_string(mate)) request.objects.emplace_back(player->ActorNumber());
    Dispatcher::Send(EventId::FirstRequestToMaster, request, Dispatcher::EventTargetType::ToMaster);
}

void OwnSpawn::OnTeamIdReceived(int teamId) {
    // Answers that nobody is waiting for are dropped, so a late one cannot change a settled team.
    // Any number other than 0 and 1 is taken as a refusal, which ends the wait in
    // RequestTeamFromMaster.
    if (_manager->matchedTeam == GameManager::TEAM_REQUESTED)
        _manager->ChangeTeam(IsTeam(teamId) ? teamId : GameManager::NO_TEAM);
}

void OwnSpawn::DisconnectFor(const std::string& cause) {
    // The cause is queued for the log and announced to listeners before the connection is cut.
    Novaru::Core::Network::ServerSystem::NetworkProcessorEx::EnqueueRequestPlayerLog(
        Novaru::Core::Battle::BattleSingleton::Instance->NetworkProcessor(), "battle", "disconnect",
        {{"tankId", std::to_string(_profileInfo->CurrentVehicle())}, {"cause", cause}});
    Dispatcher::Send(EventId::PhotonDisconnectWithCause, EventInfo_S(cause));
    BattleConnectManager::Instance->ForcedDisconnect(cause);
}

// ---- the game server

engine::Task<bool> OwnSpawn::ReportBattleStart() {
    // The tutorial is not reported, so it also skips the battle options, the room's visibility and
    // the timer below.
    if (_profileInfo->IsBattleTutorial()) co_return true;
    MainVehicle& chosen = *MainVehicle::Chosen;
    // The request works on copies, so a failed start leaves the chosen vehicle as it was. They are
    // copied back only after success, and SpawnVehicle then reads the result.
    const auto upgrades = std::make_shared<VehicleUpgrades>(chosen.vehicleUpgrades);
    const auto parameters = std::make_shared<ParameterTable>(chosen.mainVehicleParameters);
    Http::BattleServer::Entry entry{.upgrades = upgrades,
                                    .parameters = parameters,
                                    .consumables = *BattleController::battleInventory,
                                    .teamId = _manager->matchedTeam,
                                    .isCreateRoom = _manager->isRoomCreator,
                                    .roomWasFulled = _gameData->bots.isBotsEnabled};
    _manager->battleOptionsReceived =
        co_await _battleServer->StartBattle(*_client->CurrentRoom(), entry, _inRoom.Token());
    if (!_manager->battleOptionsReceived) {
        BattleConnectManager::Instance->ForcedDisconnect("Start Battle Failed");
        co_return false;
    }
    if ((*parameters)[UnitParameter::Armor] >= 1) {  // with less, the soldier would be born dead
        chosen.vehicleUpgrades = *upgrades;
        chosen.mainVehicleParameters = *parameters;
    }

    // The creator shows the room only once the game server has accepted the battle. The room is
    // checked again because it may have been lost during the request.
    if (_manager->isRoomCreator && _client->InRoom()) _client->CurrentRoom()->SetIsVisible(true);
    // For a squad member this is the last wait before OwnFirstSpawn checks whether the captain has
    // named a team.
    co_await _squad->WaitSquadPlayersAsync();
    if (SquadFacade::InSquad()) Log::Debug(this, "Игроки готовы, вход в бой");
    // The timer is given the time already spent in the room: after joining at 100 and arriving
    // here at 112, it gets 12.
    _battleServer->StartTimer(engine::ToInt(_client->Time() - _manager->myJoinRoomTime));
    co_return true;
}

// ---- the unit

void OwnSpawn::SetPlayerProperties(const TankData& unit, const PlayerStat* row) {
    using enum StatisticKey;
    // Without a row the score, deaths and kills start at 0; with one they continue from its
    // figures.
    _client->LocalPlayer().SetCustomProperties({{KeyOf(Health), unit.armor},
                                                {KeyOf(Attack), unit.attack},
                                                {KeyOf(RocketAttack), unit.rocketAttack},
                                                {KeyOf(Speed), unit.speed},
                                                {KeyOf(RoF), unit.rof},
                                                {KeyOf(IRCMRoF), unit.ircmRof},
                                                {KeyOf(Score), row ? row->score : 0},
                                                {KeyOf(Deaths), row ? row->deaths : 0},
                                                {KeyOf(Kills), row ? row->kills : 0}});
}

void OwnSpawn::SpawnVehicle(TankData unit) {
    // The steps before this one wait several times, and the room may have been lost meanwhile.
    if (!_client->InRoom()) return _dialogs->ShowConnectionError();
    // The game server may have corrected the unit since it was described.
    unit.UpdateTankData(MainVehicle::Chosen->mainVehicleParameters, MainVehicle::Chosen->vehicleUpgrades);
    unit.teamId = _manager->matchedTeam;
    // TeamScores keeps totals for teams 0 and 1 only and throws for any other, so no unit may
    // enter without one of them.
    if (!IsTeam(unit.teamId)) return DisconnectFor(NO_PLACE);

    const engine::SceneObject& point = SpawnPoints::Instance->GetRandomPoint(unit.playerId, unit.teamId);
    SetPlayerProperties(unit);
    const std::string path = fmt::format("{0}/{1}/{2}", GameManager::CurrentResourcesFolder(),
                                         "BattleVehicles/PlayerVehicles", MainVehicle::Chosen->vehiclePrefabName);
    // The description travels with the new object, so the team and the final parameters must be in
    // it by now.
    const auto object =
        _objects->Instantiate(path, point.WorldPosition(), point.WorldRotation(), {realtime::Custom{unit}});
    object->SetName(fmt::format("Vehicle_{}", unit.playerId));

    const engine::Ref<VehicleController> vehicle = object->Get<VehicleController>();
    vehicle->StoreRotation();
    PreWarmBattlePools(*vehicle);
    BattleController::SetMainVehicle(*vehicle);
    // Sent only after SetMainVehicle, because listeners look up the own vehicle:
    // ScoreCounter::ShowTeamScores would return without showing anything.
    Dispatcher::Send(EventId::MainTankAppeared);
}
