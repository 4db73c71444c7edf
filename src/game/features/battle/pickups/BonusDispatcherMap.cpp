/*
 * Keeps the room stocked with map bonuses while this client is its master. CheckRoomBonuses looks
 * once a second whether a refresh is due; TopUpRoom then compares the wanted number with the count
 * in the room's properties, and GenerateMapBonuses creates the difference on free points. The
 * count and the time of the next refresh are room properties rather than fields, so that another
 * client can carry on from them when it becomes the master.
 */
#include "game/common/random/RandomTools.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusPoints.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/features/wire/BonusInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using namespace engine;
using RoomProperties::BONUS_COUNT;
using RoomProperties::NEXT_BONUS_REFRESH;

namespace {
constexpr double LONGEST_REFRESH_INTERVAL = 2147483648.0;
// Bounds whatever the room property holds: without it, negating the smallest int in TopUpRoom
// would overflow.
constexpr int LARGEST_ROOM_COUNT = 255;
constexpr std::string_view MISSILE = "Bonus_Missile";
}  // namespace

/// Tops the room up at the server's interval, for as long as this client is the master.
Routine BonusDispatcher::CheckRoomBonuses(bool iAmCreator) {
    while (!GameManager::BattleOptionsReceived() && _client->IsMasterClient() && !_profileInfo->IsBattleTutorial())
        co_await NextFrame();
    if (!_client->InRoom() || !_client->IsMasterClient()) co_return;

    // The creator fills the room at once, while a later master keeps to the time announced before
    // him.
    double nextRefresh = iAmCreator ? _client->Time() : AnnouncedRefreshTime();
    while (_client->InRoom() && _client->IsMasterClient()) {
        // The next time is counted from the due time: with an interval of 30, a refresh due at 100
        // but noticed at 100.6 is followed by one at 130, so the polling delay does not add up. It
        // moves on even if too few units are there.
        if (_client->Time() >= nextRefresh) {
            if (CheckPlayersAmount() || _profileInfo->IsBattleTutorial()) TopUpRoom();
            // After a time in which the computer slept, one refresh makes up for all that were missed.
            nextRefresh = std::max(nextRefresh + RefreshInterval(), _client->Time());
            _client->CurrentRoom()->SetCustomProperties({{NEXT_BONUS_REFRESH, nextRefresh}});
        }
        co_await Seconds(1);
    }
}

double BonusDispatcher::RefreshInterval() const {
    return Clamp<double>(_battleServer->options.bonusDispatcher.bonusRefreshInterval, MIN_BONUS_REFRESH_INTERVAL,
                         LONGEST_REFRESH_INTERVAL);
}

/// Any member may have written the room's value, so it is kept within one interval from now.
double BonusDispatcher::AnnouncedRefreshTime() const {
    const double now = _client->Time();
    const double announced = realtime::ValueOr(_client->CurrentRoom()->CustomProperties(), NEXT_BONUS_REFRESH, now);
    // With an interval of 30 and now at 500, an announced 520 stays, 9000 becomes 530 and 480
    // becomes 500. NaN fails the comparison and so also reads as now.
    return announced > now ? std::min(announced, now + RefreshInterval()) : now;
}

bool BonusDispatcher::CheckPlayersAmount() const {
    if (std::ssize(*BattleController::allVehicles) < _gameData->bonuses.BonusChancesData.minPlayersForSpawn)
        return false;
    // Each clan name is held once: units of clans A, A and B give two entries and pass, while A, A
    // and A give one and fail.
    std::set<std::string_view> clans;
    for (const auto& [id, unit] : *BattleController::allVehicles)
        if (unit) clans.insert(unit->Data().clanName);
    return clans.contains("") || clans.size() > 1;
}

void BonusDispatcher::TopUpRoom() {
    // A count of -3 is raised by 3 to 0. Left negative, it would inflate the difference below: 5
    // wanted bonuses would become 8.
    if (RoomCount() < 0) AddToRoomCount(-RoomCount());
    GenerateMapBonuses(Clamp(_battleServer->options.bonusDispatcher.bonusesInRoom, 0, MAX_BONUSES_IN_ROOM) -
                       RoomCount());
}

void BonusDispatcher::SetChances() {
    const Http::BonusDispatcher& options = _battleServer->options.bonusDispatcher;
    // Names and chances are matched by index, so a new bonus needs its entry at the same place in
    // both lists.
    _mapBonusNames = {"Bonus_Health",  "Bonus_Fuel",     "Bonus_Attack", "Bonus_Reload",
                      "Bonus_Speedup", "Bonus_Landmine", MISSILE};
    _mapBonusChances = {options.healthBonusChance, options.fuelBonusChance,    options.attackBonusChance,
                        options.reloadBonusChance, options.speedupBonusChance, options.landmineBonusChance,
                        options.missileBonusChance};
}

void BonusDispatcher::GenerateMapBonuses(int count) {
    if (count <= 0 || !_client->IsMasterClient()) return;
    if (_mapBonusNames.empty()) SetChances();
    _bonusObjects.clear();
    for (std::string_view name : MiscToolsCommon::GetRandomFromSeveral(_mapBonusChances, _mapBonusNames, count)) {
        // The point is locked as it is drawn, so the next pass of the loop cannot get it again.
        const auto point = BonusPoints::GetRandomPoint();
        if (!point) return;
        const BonusInfo info{.amount = name == MISSILE ? 1 : 0,
                             .appearanceTime = _client->Time() + MAP_BONUS_APPEARANCE_TIME,
                             .pointIndex = point->number};
        _bonusObjects.push_back(Create(name, point->position, info));
    }
    AddToRoomCount(count);
}

void BonusDispatcher::DropMedkit(const glm::vec3& position) {
    if (!_client->IsMasterClient()) return;
    _bonusObjects.push_back(Create("Bonus_Health", position, {.appearanceTime = _client->Time()}));
}

int BonusDispatcher::RoomCount() const {
    return Clamp(realtime::ValueOr(_client->CurrentRoom()->CustomProperties(), BONUS_COUNT, 0), -LARGEST_ROOM_COUNT,
                 LARGEST_ROOM_COUNT);
}

void BonusDispatcher::AddToRoomCount(int change) {
    // This reads the count and writes back the sum, so changes made by two clients at once could
    // overwrite each other; GenerateMapBonuses and BonusItem::OnDestroyed get here only on the
    // master.
    _client->CurrentRoom()->SetCustomProperties({{BONUS_COUNT, RoomCount() + change}});
}
