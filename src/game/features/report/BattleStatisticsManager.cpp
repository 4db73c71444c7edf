#include "game/features/report/BattleStatisticsManager.h"

#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/report/BattleTaskAction.h"
#include "game/features/report/IRunningBattle.h"
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/Client.h"

using engine::On;
using Novaru::Core::Enums::BonusType;

COMPONENT(BattleStatisticsManager);

namespace {

constexpr int ITEM_PRIORITY = 4;
constexpr int USUAL_SHELL = 0, GUIDED_MISSILE = 2, COUNTERMEASURE = 3;

/// The statistic and the battle task that a kind of pick-up counts for.
struct PickUp {
    BonusType type;
    std::string_view statistic;
    BattleTaskAction action;
};

constexpr PickUp PICK_UPS[] = {
    {BonusType::Fuel, "EarnedFuel", BattleTaskAction::EarnFuel},
    {BonusType::Reload, "EarnedReloadSpeedBoosters", BattleTaskAction::EarnReloadSpeedBooster},
    {BonusType::Boost, "EarnedMoveSpeedBoosters", BattleTaskAction::EarnMoveSpeedBooster},
    {BonusType::Attack, "EarnedAttackBoosters", BattleTaskAction::EarnAttackBooster},
    {BonusType::Landmine, "EarnedMines", BattleTaskAction::Default},
    {BonusType::Health, "EarnedHeals", BattleTaskAction::EarnHeal},
    {BonusType::MissileShell, "EarnedMissiles", BattleTaskAction::Default},
};

std::int64_t& Statistic(std::string_view name) { return (*BattleStatistics::BattleStats)[name]; }

void UpdateQuest() { Dispatcher::Send(EventId::BattleQuestUpdated); }

bool IsOwn(int playerId) { return IRunningBattle::Current && IRunningBattle::Current->OwnPlayerId() == playerId; }

std::optional<IRunningBattle::OwnUnit> OwnUnit() {
    return IRunningBattle::Current ? IRunningBattle::Current->DescribeOwnUnit() : std::nullopt;
}

void CalcAccuracy(std::string_view accuracy, std::string_view hits, std::string_view shots) {
    if (Statistic(shots) > 0)
        Statistic(accuracy) = engine::ToInt(float(Statistic(hits)) * 100 / float(Statistic(shots)));
}

void SetProperBattleEnd() {
    Statistic("ProperEndBattle") = 1;
    Statistic("PhotonDisconnect") = 0;
}

bool RanksHigher(const PlayerStat& first, const PlayerStat& second) {
    return std::tie(first.teamId, second.score, second.kills, first.deaths) <
           std::tie(second.teamId, first.score, first.kills, second.deaths);
}

}  // namespace

void BattleStatisticsManager::OnWake() {
    using Self = BattleStatisticsManager;
    Instance = this;
    *isRevengeDone = *isRoomFull = false;
    Dispatcher::Subscribe(EventId::MyTankShots, On<&Self::CountShoots>(this));
    Dispatcher::Subscribe(EventId::TankTakesDamage, On<&Self::CountGivenDamage>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&Self::CountFragsInARawPerBattle>(this));
    Dispatcher::Subscribe(EventId::TankOutOfTime, On<&Self::OnTankOutOfTime>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&Self::SaveRoomLevel>(this));
    Dispatcher::Subscribe(EventId::LeftRoom, On<&Self::OnLeftRoom>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&Self::OnVehicleConnected>(this));
    Dispatcher::Subscribe(EventId::RevengeDone, On<&Self::RevengeComplete>(this));
    Dispatcher::Subscribe(EventId::ItemTaken, On<&Self::CountTakenItems>(this), ITEM_PRIORITY);
    Dispatcher::Subscribe(EventId::GoldAcquired, On<&Self::OnGoldAcquired>(this));
    Dispatcher::Subscribe(EventId::SilverAcquired, On<&Self::OnSilverAcquired>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&Self::OnFailureQuit>(this));
    Dispatcher::Subscribe(EventId::PlayerFled, On<&Self::OnPlayerFled>(this));
}

void BattleStatisticsManager::ResetBattleStats() {
    BeginBattle();
    *BattleStanding::IsEnoughPlayers = false;
    *BattleStanding::FriendTeamScore = *BattleStanding::EnemyTeamScore = 0;
}

// ---- during the battle

void BattleStatisticsManager::CountShoots(int shellType) {
    if (shellType == GUIDED_MISSILE) ++Statistic("Shoots_SACLOS");
    if (shellType == COUNTERMEASURE) ++Statistic("Shoots_IRCM");
    if (shellType != USUAL_SHELL) return;
    ++Statistic("Shoots");
    AdvanceTask(BattleTaskAction::Shoot);
}

void BattleStatisticsManager::CountGivenDamage(const DamageEvent& hit) {
    if (hit.shellType == USUAL_SHELL && IsOwn(hit.attackerId)) AdvanceTask(BattleTaskAction::Hit);
}

void BattleStatisticsManager::CountFragsInARawPerBattle(const KillEvent& kill) {
    if (IsOwn(kill.victimId)) _killsInARow = 0;
    else if (IsOwn(kill.killerId)) ++_killsInARow;
    std::int64_t& best = Statistic("MaxKillsInARowPerBattle");
    best = std::max<std::int64_t>(best, _killsInARow);
    if (IsOwn(kill.killerId)) UpdateQuest();
}

void BattleStatisticsManager::RevengeComplete() {
    *isRevengeDone = true;
    UpdateQuest();
}

void BattleStatisticsManager::CountTakenItems(const PickUpEvent& item) {
    if (!IsOwn(item.playerId)) return;
    const auto* pickUp = std::ranges::find(PICK_UPS, BonusType(item.bonusType), &PickUp::type);
    if (pickUp == std::end(PICK_UPS)) return AdvanceTask(BattleTaskAction::Default);
    ++Statistic(pickUp->statistic);
    AdvanceTask(pickUp->action);
    UpdateQuest();
}

void BattleStatisticsManager::OnGoldAcquired(int amount) {
    Statistic("EarnedGold") += amount;
    UpdateQuest();
}

void BattleStatisticsManager::OnSilverAcquired(int amount) {
    Statistic("EarnedSilver") += amount;
    AdvanceTask(BattleTaskAction::EarnSilver, amount);
    UpdateQuest();
}

void BattleStatisticsManager::SaveRoomLevel() {
    if (const auto room = _realtime->CurrentRoom())
        Statistic("RoomLevel") = realtime::ValueOr(room->CustomProperties(), "lv", 0);
}

void BattleStatisticsManager::OnVehicleConnected() {
    if (IRunningBattle::Current && std::ssize(IRunningBattle::Current->Rows()) == _gameData->rules.maxPlayers)
        *isRoomFull = true;
}

// ---- when somebody's battle ends

void BattleStatisticsManager::OnTankOutOfTime(int playerId) {
    if (IsOwn(playerId)) {
        SetProperBattleEnd();
        SetAccomplishedBattleStats();
    } else if (IRunningBattle::Current) {
        for (const PlayerStat& row : IRunningBattle::Current->Rows())
            if (row.playerId == playerId) KeepRow(row);
    }
}

/// A player who has come back under a new id replaces the row that he left before.
void BattleStatisticsManager::KeepRow(const PlayerStat& row) {
    int key = row.playerId;
    for (const auto& [earlierKey, earlier] : _outOfTimeVehicles)
        if (!row.isBot && !earlier.isBot && earlier.profileId == row.profileId) key = earlierKey;
    _outOfTimeVehicles.Set(key, row);
}

void BattleStatisticsManager::OnFailureQuit() {
    SaveTimeAndExperience();
    if (!SetAccomplishedBattleStats()) *BattleStanding::MyVehicleRank = BattleStanding::FAILED;
}

void BattleStatisticsManager::OnPlayerFled() {
    if (!SetAccomplishedBattleStats()) *BattleStanding::MyVehicleRank = BattleStanding::LOST_OR_FLED;
}

bool BattleStatisticsManager::SetAccomplishedBattleStats() {
    const auto unit = OwnUnit();
    if (!unit || !IRunningBattle::Current->IsAccomplished()) return false;

    _allVehiclesStatsSorted = IRunningBattle::Current->Rows();
    // A player whose time has just run out may still be in the room, and must not take two places.
    for (const auto& [id, row] : _outOfTimeVehicles)
        if (std::ranges::count(_allVehiclesStatsSorted, row.playerId, &PlayerStat::playerId) == 0)
            _allVehiclesStatsSorted.push_back(row);
    std::ranges::stable_sort(_allVehiclesStatsSorted, RanksHigher);

    RankOwnRow(unit->row);
    if (_allVehiclesStatsSorted.size() > 1) *BattleStanding::IsEnoughPlayers = true;
    if (*BattleStanding::IsTeamBattle && !BattleStanding::IsTeamAhead())
        *BattleStanding::MyVehicleRank = BattleStanding::LOST_OR_FLED;
    SetProperBattleEnd();
    return true;
}

void BattleStatisticsManager::RankOwnRow(const PlayerStat& own) const {
    const auto& rows = _allVehiclesStatsSorted;
    const auto ownRow = std::ranges::find(rows, own.playerId, &PlayerStat::playerId);
    if (ownRow == rows.end()) return;
    *BattleStanding::MyVehicleRank = 1 + int(std::ranges::count(rows.begin(), ownRow, own.teamId, &PlayerStat::teamId));
}

void BattleStatisticsManager::SetOtherBattleStats() {
    const auto unit = OwnUnit();
    if (!unit) return;
    Statistic("Mileage") = engine::ToInt(unit->odometer);
    CalcAccuracy("Accuracy", "Hits", "Shoots");
    CalcAccuracy("Accuracy_SACLOS", "Hits_SACLOS", "Shoots_SACLOS");
    Statistic("MyPlayerId") = IRunningBattle::Current->OwnPlayerId();
}

void BattleStatisticsManager::OnLeftRoom() {
    SaveTimeAndExperience();
    const auto unit = OwnUnit();
    if (!unit) return;
    Statistic("Frags") = unit->row.kills;
    Statistic("Deaths") = unit->row.deaths;
}

void BattleStatisticsManager::SaveTimeAndExperience() {
    if (IRunningBattle::Current)
        Statistic("PlayedTime") = engine::ToInt(IRunningBattle::Current->SecondsByNetworkClock());
    if (const auto unit = OwnUnit()) Statistic("EarnedExperience") = unit->row.score;
}
