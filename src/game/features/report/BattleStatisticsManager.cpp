/*
 * Turns battle events into the player's statistics and into progress of battle tasks. On waking,
 * the component subscribes its handlers, which add to named counters as things happen and in
 * several cases also send a task action. Values that are known only as totals, such as played
 * time, experience, kills and mileage, are copied from the running battle towards its end. Those
 * copies need the battle, and mostly the own unit, to exist still; otherwise they leave the old
 * values alone.
 */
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
// Of these shell types, only the usual one counts towards "Shoots" and advances the shooting and
// hitting tasks.
constexpr int USUAL_SHELL = 0, GUIDED_MISSILE = 2, COUNTERMEASURE = 3;

/// The statistic and the battle task that a kind of pick-up counts for.
struct PickUp {
    BonusType type;
    std::string_view statistic;
    // Default stands for a pick-up without a task action of its own, as with Landmine and
    // MissileShell.
    BattleTaskAction action;
};

// CountTakenItems searches this by type. A new kind of pick-up needs a row here to get a
// statistic; without one it only sends the Default action.
constexpr PickUp PICK_UPS[] = {
    {BonusType::Fuel, "EarnedFuel", BattleTaskAction::EarnFuel},
    {BonusType::Reload, "EarnedReloadSpeedBoosters", BattleTaskAction::EarnReloadSpeedBooster},
    {BonusType::Boost, "EarnedMoveSpeedBoosters", BattleTaskAction::EarnMoveSpeedBooster},
    {BonusType::Attack, "EarnedAttackBoosters", BattleTaskAction::EarnAttackBooster},
    {BonusType::Landmine, "EarnedMines", BattleTaskAction::Default},
    {BonusType::Health, "EarnedHeals", BattleTaskAction::EarnHeal},
    {BonusType::MissileShell, "EarnedMissiles", BattleTaskAction::Default},
};

// False for every id when no battle is running, so handlers can use it without testing Current
// themselves.
bool IsOwn(int playerId) { return IRunningBattle::Current && IRunningBattle::Current->OwnPlayerId() == playerId; }

// Empty both without a battle and without an own unit. A filled result therefore also proves that
// Current is set, and callers below use Current on the strength of that.
std::optional<IRunningBattle::OwnUnit> OwnUnit() {
    return IRunningBattle::Current ? IRunningBattle::Current->DescribeOwnUnit() : std::nullopt;
}

// Writes hits per hundred shots: 7 hits from 20 shots give 7 * 100 / 20 = 35. Without shots it
// writes nothing, which avoids a division by zero.
void CalcAccuracy(std::string_view accuracy, std::string_view hits, std::string_view shots) {
    const auto fired = float(BattleStatistics::Counted(shots));
    if (fired > 0) BattleStatistics::Set(accuracy, engine::ToInt(float(BattleStatistics::Counted(hits)) * 100 / fired));
}

// The two flags are written together so that a battle marked as properly ended never keeps a
// disconnect mark from earlier.
void SetProperBattleEnd() {
    BattleStatistics::Set("ProperEndBattle", 1);
    BattleStatistics::Set("PhotonDisconnect", 0);
}

}  // namespace

// The revenge flag and isRoomFull outlive the component, so they are cleared here before any event
// of the new battle can set them.
void BattleStatisticsManager::OnWake() {
    using Self = BattleStatisticsManager;
    Instance = this;
    SetRevengeDone(false);
    *isRoomFull = false;
    Dispatcher::Subscribe(EventId::MyTankShots, On<&Self::CountShoots>(this));
    Dispatcher::Subscribe(EventId::TankTakesDamage, On<&Self::CountGivenDamage>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&Self::CountFragsInARawPerBattle>(this));
    Dispatcher::Subscribe(EventId::TankOutOfTime, On<&Self::OnTankOutOfTime>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&Self::SaveRoomLevel>(this));
    Dispatcher::Subscribe(EventId::LeftRoom, On<&Self::OnLeftRoom>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&Self::OnVehicleConnected>(this));
    Dispatcher::Subscribe(EventId::RevengeDone, On<&Self::RevengeComplete>(this));
    // This subscription passes an explicit priority, as other listeners also handle ItemTaken.
    Dispatcher::Subscribe(EventId::ItemTaken, On<&Self::CountTakenItems>(this), ITEM_PRIORITY);
    Dispatcher::Subscribe(EventId::GoldAcquired, On<&Self::OnGoldAcquired>(this));
    Dispatcher::Subscribe(EventId::SilverAcquired, On<&Self::OnSilverAcquired>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&Self::OnFailureQuit>(this));
    Dispatcher::Subscribe(EventId::PlayerFled, On<&Self::CheckProperBattleEnd>(this));
}

// Static, so it needs no Instance, and it does not touch _killsInARow, which starts at zero with
// each new component. The reset of the standing clears the scores and IsEnoughPlayers but leaves
// the team mode and the place.
void BattleStatisticsManager::ResetBattleStats() {
    BeginBattle();
    BattleStanding::ResetScores();
}

// ---- during the battle

void BattleStatisticsManager::CountShoots(int shellType) {
    // Guided missiles and countermeasures have counters of their own and stop before "Shoots", so
    // they do not lower the accuracy of usual shells.
    if (shellType == GUIDED_MISSILE) Count("Shoots_SACLOS");
    if (shellType == COUNTERMEASURE) Count("Shoots_IRCM");
    if (shellType != USUAL_SHELL) return;
    Count("Shoots");
    AdvanceTask(BattleTaskAction::Shoot);
}

// Advances the task only; no statistic changes here.
void BattleStatisticsManager::CountGivenDamage(const DamageEvent& hit) {
    if (hit.shellType == USUAL_SHELL && IsOwn(hit.attackerId)) AdvanceTask(BattleTaskAction::Hit);
}

void BattleStatisticsManager::CountFragsInARawPerBattle(const KillEvent& kill) {
    // The victim is checked first, so a unit that destroys itself ends its row instead of
    // lengthening it.
    if (IsOwn(kill.victimId)) _killsInARow = 0;
    else if (IsOwn(kill.killerId)) ++_killsInARow;
    // Only a longer row replaces the record: after three kills, a death and two more kills, it
    // stays at 3.
    if (_killsInARow > Counted("MaxKillsInARowPerBattle")) Set("MaxKillsInARowPerBattle", _killsInARow);
}

void BattleStatisticsManager::RevengeComplete() { SetRevengeDone(true); }

void BattleStatisticsManager::CountTakenItems(const PickUpEvent& item) {
    if (!IsOwn(item.playerId)) return;
    const auto* pickUp = std::ranges::find(PICK_UPS, BonusType(item.bonusType), &PickUp::type);
    // Other kinds of pick-up have no statistic, but the task event is still sent.
    if (pickUp == std::end(PICK_UPS)) return AdvanceTask(BattleTaskAction::Default);
    Count(pickUp->statistic);
    AdvanceTask(pickUp->action);
}

void BattleStatisticsManager::OnGoldAcquired(int amount) { Count("EarnedGold", amount); }

void BattleStatisticsManager::OnSilverAcquired(int amount) {
    Count("EarnedSilver", amount);
    // The whole amount counts towards the task, not one step per pick-up.
    AdvanceTask(BattleTaskAction::EarnSilver, amount);
}

void BattleStatisticsManager::SaveRoomLevel() {
    // Without a room the old level stays; a room without the "lv" property gives 0.
    if (const auto room = _realtime->CurrentRoom())
        Set("RoomLevel", realtime::ValueOr(room->CustomProperties(), "lv", 0));
}

// Compares the present rows with the limit whenever a unit joins. The flag stays set when units
// leave later, since it tells of any moment in the battle.
void BattleStatisticsManager::OnVehicleConnected() {
    if (IRunningBattle::Current && std::ssize(IRunningBattle::Current->Rows()) == _gameData->rules.maxPlayers)
        *isRoomFull = true;
}

// ---- when a player's battle ends

void BattleStatisticsManager::OnTankOutOfTime(int playerId) {
    if (IsOwn(playerId)) SetProperBattleEnd();
}

// Both calls read the running battle, so this must happen while it still exists.
void BattleStatisticsManager::OnFailureQuit() {
    SaveTimeAndExperience();
    CheckProperBattleEnd();
}

void BattleStatisticsManager::CheckProperBattleEnd() {
    // OwnUnit comes first because it guards the use of Current. If the player has not stayed to
    // the end, the flags keep the values they had.
    if (OwnUnit() && IRunningBattle::Current->IsAccomplished()) SetProperBattleEnd();
}

// Accuracy is derived from counters gathered during the battle, so call this after the last shots
// and hits are counted and before the own unit is gone.
void BattleStatisticsManager::SetOtherBattleStats() {
    const auto unit = OwnUnit();
    if (!unit) return;
    Set("Mileage", engine::ToInt(unit->odometer));
    CalcAccuracy("Accuracy", "Hits", "Shoots");
    CalcAccuracy("Accuracy_SACLOS", "Hits_SACLOS", "Shoots_SACLOS");
    Set("MyPlayerId", IRunningBattle::Current->OwnPlayerId());
}

void BattleStatisticsManager::OnLeftRoom() {
    SaveTimeAndExperience();
    const auto unit = OwnUnit();
    if (!unit) return;
    // Kills and deaths are overwritten from the score table's row, whatever was counted before.
    Set("Frags", unit->row.kills);
    Set("Deaths", unit->row.deaths);
}

// The two values have separate conditions: played time needs just a battle, while experience also
// needs the own unit.
void BattleStatisticsManager::SaveTimeAndExperience() {
    if (IRunningBattle::Current) Set("PlayedTime", engine::ToInt(IRunningBattle::Current->SecondsByNetworkClock()));
    if (const auto unit = OwnUnit()) Set("EarnedExperience", unit->row.score);
}
