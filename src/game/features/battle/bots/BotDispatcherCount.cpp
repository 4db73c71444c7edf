#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/matchmaking/RoomInfoManager.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

using namespace engine;
using Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager;
using RoomProperties::BOT_COUNT;
using RoomProperties::RESERVED_PLACES;

namespace {
constexpr double PAUSE_BETWEEN_BOT_COUNT_CHECKS = .1, ENTRY_CHECK_INTERVAL = 1;
}

/// The own soldier has his place also before he appears.
int BotDispatcher::UnitCount() const {
    const auto isPlayer = [](const auto& entry) { return !IsBotId(entry.first); };
    const int awaited = BattleController::MyVehicle() ? 0 : 1;
    return int(std::ranges::count_if(*BattleController::allVehicles, isPlayer) + std::ssize(_allBots)) + awaited;
}

/// Negative in a room that is too full.
int BotDispatcher::FreePlaces() const {
    const int reserved = RoomInfoManager::GetPlaceReserve(_client->CurrentRoom()->CustomProperties());
    return _gameData->rules.maxPlayers - UnitCount() - reserved;
}

void BotDispatcher::StartBotEntry() {
    CheckIfBotsRequired(false);
    _entry.Stop();
    _entry = BotEnterRoutine();
}

/// Removes the bots that a room has too many, or brings it up to the least number at once.
Routine BotDispatcher::CheckIfBotsRequired(bool waitBeforeBotCreating) {
    const auto mayAct = [this] { return CanGoOn() && _client->InRoom() && IsMaster(); };
    if (!mayAct() || !_gameData->bots.isBotsEnabled || _profileInfo->IsBattleTutorial()) co_return;
    while (_waitingForBotsInProgress) {
        co_await Seconds(PAUSE_BETWEEN_BOT_COUNT_CHECKS);
        if (!mayAct()) co_return;
    }
    _waitingForBotsInProgress = true;
    const Finally done([this] { _waitingForBotsInProgress = false; });

    if (!_client->CurrentRoom()->CustomProperties().contains(RESERVED_PLACES)) co_return;
    if (FreePlaces() < 0) co_return RemoveUnnecessaryBots(-FreePlaces());
    while (_botGenerationDelayed) {
        co_await NextFrame();
        if (!mayAct()) co_return;
    }
    if (!_client->CurrentRoom()->CustomProperties().contains(BOT_COUNT)) co_return;
    const int brains = RoomProperties::Count(_client->CurrentRoom()->CustomProperties(), BOT_COUNT);
    const int quantity = std::min(FreePlaces(), _gameData->bots.minBotCount - brains);

    if (waitBeforeBotCreating) co_await NextFrame();
    for (int made = 0; made < quantity; ++made) {
        co_await PhysicsStep();
        if (!mayAct()) co_return;
        CreateBotForCurrentProject();
    }
    RefreshBotCounter();
}

/// Adds further bots one at a time, as if players were arriving.
Routine BotDispatcher::BotEnterRoutine() {
    co_await PhysicsStep();
    if (_profileInfo->IsBattleTutorial() || !_gameData->bots.isBotsEnabled) co_return;
    _lastEnterTime = Time().scaled;
    int delay = DrawEngageDelay();
    while (true) {
        while (_waitingForBotsInProgress) co_await Seconds(PAUSE_BETWEEN_BOT_COUNT_CHECKS);
        if (!_client->InRoom() || !IsMaster()) co_return;
        const BotRules& bots = _gameData->bots;
        // A bot that is removed in this frame still stands there.
        const bool isFull = std::ssize(*BattleController::allVehicles) >= _gameData->rules.maxPlayers;
        if (bots.isBotsEnabled && !isFull && FreePlaces() > 0 && Time().scaled - _lastEnterTime >= delay &&
            std::ssize(_allBots) < bots.maxBotCount) {
            CreateBotForCurrentProject();
            RefreshBotCounter();
            _lastEnterTime = Time().scaled;
            delay = DrawEngageDelay();
        }
        co_await Seconds(ENTRY_CHECK_INTERVAL);
    }
}

int BotDispatcher::DrawEngageDelay() const {
    return Random::Current().Range(_gameData->bots.minBotEngageDelay, _gameData->bots.maxBotEngageDelay);
}

/// Removes a bot from a full room. In a team battle the matchmaker does so, once it knows the player's team.
void BotDispatcher::OnNewPlayerConnected() {
    if (!IsMaster() || IsTeamMode() || UnitCount() < _gameData->rules.maxPlayers || _botDict.empty()) return;
    RemoveUnnecessaryBots(1);
    _botGenerationDelayed = true;
}

/// A room that has all its bots loses one of the larger team; the entry of bots then adds one to the smaller.
Routine BotDispatcher::TeamBalance() {
    while (_waitingForBotsInProgress) co_await Seconds(PAUSE_BETWEEN_BOT_COUNT_CHECKS);
    co_await PhysicsStep();
    if (!BattleController::MyData() || std::ssize(_allBots) != _gameData->bots.maxBotCount) co_return;
    std::array<int, 2> sizes{};
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit) ++sizes.at(unit->TeamId());
    if (sizes[0] != sizes[1]) RemoveUnnecessaryBots(1, sizes[0] > sizes[1] ? 0 : 1);
}

void BotDispatcher::RemoveUnnecessaryBots(int count, std::optional<int> teamId) {
    if (!IsMaster()) return;
    for (int removed = 0; removed < count; ++removed) {
        const Units& team = _teamBots.at(teamId.value_or(_teamBots[1].size() > _teamBots[0].size() ? 1 : 0));
        if (team.empty()) break;
        VehicleController& victim =
            **std::ranges::min_element(team, {}, [](const auto& bot) { return bot->Statistics().score; });
        victim.Explode();
        RemoveBot(victim, false);
    }
    RefreshBotCounter();
}
