/*
 * Keeps the records of the battle's bots in step with the units that join, die and leave, and lets
 * the master create, remove and respawn bots. Events drive it: a joining bot enters `_allBots` and
 * its team's list, while `_botDict` holds just the brains registered on this client. Removal
 * clears these records before the networked object is destroyed, so the counts are right at once.
 * When the master changes, the new one enables the bots' brains, restarts the entry of bots, and
 * then balances the teams or respawns the dead.
 */
#include "game/features/battle/bots/BotDispatcher.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/creation/BotCreator.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/damage/UnitInvulnerability.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::AfterLocalizationLoadMessage;

COMPONENT(BotDispatcher, _creator);

namespace {
constexpr int AFTER_THE_UNITS = 4;  // a priority
/// A new master respawns the dead bots so many seconds apart.
constexpr int LEAST_RESPAWN_GAP = 2, RESPAWN_GAP_LIMIT = 10;

/// A copy, for loops in which units come or go.
std::vector<engine::Ref<VehicleController>> AllUnits() {
    // Empty references are skipped, so a caller can use each unit directly as long as it does not
    // wait in between.
    std::vector<engine::Ref<VehicleController>> units;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit) units.push_back(unit);
    return units;
}

void DestroyTurretsOf(int botId, realtime::NetworkObjects& objects) {
    // Works on a copy, because destroying a turret may take it out of the shared list during the
    // loop.
    const auto turrets = *BattleController::allTurrets;
    for (const auto& [viewId, turret] : turrets)
        if (turret && turret->OwnerID() == botId) objects.DestroyObject(*turret->NetworkView());
}
}  // namespace

void BotDispatcher::OnWake() {
    Instance = this;
    IBotRoster::Current = this;
    IBotLayers::Current = this;
    IBotBrains::Current = this;

    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BotDispatcher::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&BotDispatcher::OnBotKilled>(this));
    // The handler looks the unit up in the battle's list and gives up if it is not there, hence
    // the priority behind the units.
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&BotDispatcher::OnNewVehConnected>(this), AFTER_THE_UNITS);
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&BotDispatcher::OnVehLeftTheGame>(this));
    Dispatcher::Subscribe(EventId::RoomBusyListTrimmed, On<&BotDispatcher::OnRoomBusyListTrimmed>(this));
    Dispatcher::Subscribe(EventId::NowImMaster, On<&BotDispatcher::OnIamMaster>(this), AFTER_THE_UNITS);
    Dispatcher::Subscribe(EventId::NewPlayerConnected, On<&BotDispatcher::OnNewPlayerConnected>(this));
    Dispatcher::Subscribe(EventId::TankRespawned, On<&BotDispatcher::OnTankRespawned>(this));
    _messageBrokerGlobal->Receive<AfterLocalizationLoadMessage>().Subscribe(On<&BotDispatcher::StartBotEntry>(this));
    // The delay may be for a player who leaves before he has a unit.
    _client->onPlayerLeftRoom.Add(On(this, [this] { _botGenerationDelayed = false; }));
}

bool BotDispatcher::IsMaster() const { return _client->IsMasterClient(); }

bool BotDispatcher::IsTeamMode() const { return BattleController::Instance->IsTeamMode(); }

bool BotDispatcher::CanGoOn() const { return BattleController::Instance && _client->IsConnectedAndReady(); }

// ---- ids and layers

int BotDispatcher::NextBotId() {
    int next = FIRST_BOT_ID;
    // The highest possible int is passed over, since adding 1 to it would overflow. Player ids
    // below FIRST_BOT_ID have no effect on the result.
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (playerId < std::numeric_limits<int>::max()) next = std::max(next, playerId + 1);
    return next;
}

int BotDispatcher::GetNewBotLayer() {
    const auto units = AllUnits();
    // Relies on "Bot1" to "Bot9" being consecutive layer numbers, which gives room for nine bots
    // at most.
    for (int layer = engine::Layers::Named("Bot1"); layer <= engine::Layers::Named("Bot9"); ++layer)
        if (std::ranges::none_of(units, [&](const auto& unit) { return unit->OwnLayer() == layer; })) return layer;
    Log::Error("Cannot get new bot layer (all layers are busy)");
    return 0;
}

int BotDispatcher::GetBotsLayerMaskForTeam(int teamId) const {
    int mask = 0;
    // Layer 0 stands for a bot that got no layer, so it must stay out of the mask. Bots on layers
    // 20 and 22 would give a mask with bits 20 and 22 set.
    for (const auto& unit : AllUnits())
        if (unit->IsBot() && unit->TeamId() == teamId && unit->OwnLayer() != 0)
            mask |= engine::Layers::MaskOf(unit->OwnLayer());
    return mask;
}

// ---- brains

void BotDispatcher::RegisterBotAI(Bots::BotAI* brain) {
    if (brain) _botDict[brain->SlaveController().PlayerId()] = brain;
    else Log::Error("Trying to register NULL BotAI!");
}

void BotDispatcher::UnregisterBotAI(Bots::BotAI* brain) {
    // Searches by brain and not by player id, so a brain that has been replaced under the same id
    // does not remove its successor.
    std::erase_if(_botDict, [&](const auto& entry) { return entry.second.Get() == brain; });
}

void BotDispatcher::BotTakesDamage(int botId, int attackerId) {
    const auto found = _botDict.find(botId);
    // Bots whose brain runs on another client are not found here, and the call then does nothing.
    if (found != _botDict.end() && found->second) found->second->Perception().OnTakesDamage(attackerId);
}

void BotDispatcher::RefreshBotCounter() {
    const auto room = _client->CurrentRoom();
    // Only a connected master writes the number, and not after the battle has finished.
    // CheckIfBotsRequired() reads it back to work out how many bots are lacking.
    if (room && IsMaster() && _client->IsConnected() && !BattleController::IsBattleFinished())
        room->SetCustomProperties({{RoomProperties::BOT_COUNT, int(_botDict.size())}});
}

// ---- coming and going

void BotDispatcher::CreateBotForCurrentProject() {
    engine::Guard(*this, "CreateBot", [this] { _creator->CreateBotForRoom(); });
}

void BotDispatcher::OnNewVehConnected(int playerId) {
    VehicleController* unit = BattleController::FindVehicle(playerId);
    if (!unit) return;
    // try_emplace succeeds once for an id, so a repeated event cannot put the bot into its team's
    // list twice. The team id must be 0 or 1; at() throws for others.
    if (unit->IsBot() && _allBots.try_emplace(playerId, unit).second) _teamBots.at(unit->TeamId()).push_back(unit);
    _botGenerationDelayed = false;
    // The player's own unit is left out, because OnMainTankAppeared() starts the count check for
    // it.
    if (IsMaster() && !unit->IsMain()) CheckIfBotsRequired(true);
}

void BotDispatcher::OnVehLeftTheGame(int playerId) {
    if (!CanGoOn()) return;
    UnregisterBot(playerId);
    PlayersIsDeadCheckup(playerId);
    if (!IsMaster()) return;
    // Restarts the wait for the next gradual bot, so BotEnterRoutine() counts a full engage delay
    // from this departure.
    _lastEnterTime = engine::Time().scaled;
    if (IsBotId(playerId)) {
        DestroyTurretsOf(playerId, *_objects);
        RefreshBotCounter();
    }
    CheckIfBotsRequired(true);
    if (IsTeamMode()) TeamBalance();
}

void BotDispatcher::UnregisterBot(int botId) {
    _botDict.erase(botId);
    _allBots.erase(botId);
    // Stops a respawn that is still waiting, and takes it out of the map along with the bot.
    if (auto respawn = _respawns.extract(botId)) respawn.mapped().Stop();
    // Also sweeps out references that have become empty, since RemoveUnnecessaryBots() reads the
    // score through each entry.
    for (Units& team : _teamBots)
        std::erase_if(team, [&](const auto& bot) { return !bot || bot->PlayerId() == botId; });
}

void BotDispatcher::RemoveBot(int botId) {
    if (const auto found = _allBots.find(botId); found != _allBots.end()) RemoveBot(*found->second, false);
}

/// Creation is delayed only for a bot that took part. One that was refused for lack of a free layer had no place to
/// give up.
void BotDispatcher::KickBot(int botId) {
    if (VehicleController* bot = BattleController::FindVehicle(botId)) RemoveBot(*bot, _allBots.contains(botId));
}

void BotDispatcher::RemoveBot(VehicleController& bot, bool withGenerationDelay) {
    using enum VehicleController::StatisticKey;
    if (!IsMaster()) return;
    if (!bot.IsBot()) return Log::Error("Trying to remove player as a bot! Cancelled.");
    // CheckIfBotsRequired() waits on this flag before it creates bots, so the place that becomes
    // free is not filled again at once.
    if (withGenerationDelay) _botGenerationDelayed = true;

    realtime::Table deleted;
    for (const auto key : {Health, Deaths, Kills, Score, Existance}) deleted.Set(bot.GetStringKey(key), {});
    // Sent while the bot is still registered and its object still exists, so that handlers can
    // find both.
    Dispatcher::Send(EventId::DestroyBotRelatedGameObjects, EventInfo_I(bot.PlayerId()));
    _client->CurrentRoom()->SetCustomProperties(deleted);
    // Must happen in this call and not wait for the object's end: RemoveUnnecessaryBots() picks
    // its next victim from the team lists in the same loop, and would otherwise choose this bot
    // again.
    UnregisterBot(bot.PlayerId());
    _objects->DestroyObject(*bot.NetworkView());
}

// ---- death

void BotDispatcher::OnBotKilled(const KillEvent& kill) {
    PlayersIsDeadCheckup(kill.victimId);
    // `_botDict` holds local brains, so the respawn is scheduled on the client that runs this bot.
    // Team battles and the tutorial schedule none.
    if (!_profileInfo->IsBattleTutorial() && IsPlayerBot(kill.victimId) && !IsTeamMode())
        ScheduleRespawn(kill.victimId);
}

/// The unit that has just died or left may still show armor.
void BotDispatcher::PlayersIsDeadCheckup(std::optional<int> lostId) {
    // Without a lost id the comparison is true for every unit, so nobody is left out. With no
    // units at all the result is true.
    _playersIsDead = std::ranges::none_of(
        AllUnits(), [&](const auto& unit) { return !unit->IsBot() && unit->IsAlive() && unit->PlayerId() != lostId; });
}

void BotDispatcher::ScheduleRespawn(int botId) {
    // A bot has one pending respawn at most; a new one replaces the old and starts the full wait
    // again.
    _respawns[botId].Stop();
    _respawns[botId] = RespawnBot(botId);
}

/// Another master may have respawned him meanwhile.
engine::Routine BotDispatcher::RespawnBot(int botId) {
    co_await engine::Seconds(_gameData->rules.respawnTime);
    // Looks the bot up again by id, because he may have left the battle during the wait.
    if (VehicleController* bot = BattleController::FindVehicle(botId); bot && bot->IsDead())
        bot->MakeRespawn(false, true, false);
}

// ---- the master's role

void BotDispatcher::OnMainTankAppeared() {
    if (IsMaster()) StartBotEntry();
}

void BotDispatcher::OnIamMaster(bool isCreator) {
    for (const auto& unit : AllUnits()) {
        if (!unit->IsBot()) continue;
        unit->Part<UnitInvulnerability>().TurnOffInvulnerabilty();
        if (auto* brain = unit->FindPart<Bots::BotAI>(); brain && brain->IsInitialized()) brain->SetEnabled(true);
    }
    // The room's creator stops here; his own unit's appearance starts the entry of bots.
    if (isCreator) return;
    StartBotEntry();
    if (IsTeamMode()) TeamBalance();
    else RespawnAllCauseMaster();
}

engine::Routine BotDispatcher::RespawnAllCauseMaster() {
    co_await engine::NextFrame();
    // Collected beforehand because `_allBots` can change during the pauses below. Each reference
    // is therefore checked again when its turn comes.
    Units dead;
    for (const auto& [botId, bot] : _allBots)
        if (bot && bot->IsDead()) dead.push_back(bot);
    for (const auto& bot : dead) {
        if (!bot || bot->IsAlive()) continue;
        // The gaps add to the normal respawn time: with gaps of 3 and 5 seconds, the third bot's
        // wait begins 8 seconds after the first one's.
        ScheduleRespawn(bot->PlayerId());
        co_await engine::Seconds(engine::Random::Current().Range(LEAST_RESPAWN_GAP, RESPAWN_GAP_LIMIT));
    }
}
