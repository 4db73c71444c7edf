/*
 * Handles a TankKilled event in two steps: CheckDeath may cancel a repeated death, then
 * OnTankKilled explodes the victim and branches into own deaths, own kills and assists. The
 * player's kills are reported to the server at once, while scores wait in _uncreditedKills.
 * CreditLater takes from that queue after a random delay and Settle empties it immediately; both
 * take from the front, so no kill is credited twice. The offender and the streak count are kept
 * between events, for revenge and for the streak notices.
 */
#include "game/features/battle/combat/BattleKills.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleRespawn.h"
#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/Notifier.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/damage/UnitHealth.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleTaskAction.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Enums::BonusType;

COMPONENT(BattleKills);

namespace {
/// Runs before the handlers that show or count what a kill has changed.
constexpr int KILL_PRIORITY = 1;
/// Runs before all handlers that act on a kill, so that it can cancel it.
constexpr int DEATH_CHECK_PRIORITY = 0;
constexpr float LONGEST_CREDIT_DELAY = 0.5f, EXTRAKILL_COROUTINE_DELAY = 1;

// A notice belongs to an exact count of kills, not to a range: 5 earns Multikill, while 6 to 9
// earn nothing.
struct Streak {
    int kills;
    BonusType notice;
};
constexpr Streak STREAKS[] = {
    {5, BonusType::Multikill}, {10, BonusType::Megakill}, {15, BonusType::Ultrakill}, {20, BonusType::Expendable}};

/// The owner publishes the armor only an interval after the kill, and the round's end may arrive before that.
void ZeroArmor(VehicleController& copy) {
    copy.SetArmor(0);
    // Tells the listeners of the health event about the zero without waiting for the owner's own
    // update.
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(copy.PlayerId(), 0));
}

// The amount of an assist may have a fraction. The event carries it unchanged, while the task
// advances by a whole number.
void AnnounceExperience(float amount) {
    Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_F(amount));
    AdvanceTask(BattleTaskAction::EarnExperience, engine::ToInt(amount));
}
}  // namespace

void BattleKills::OnWake() {
    // Settle and LastOffender are static and reach the component through this reference; both
    // allow for its being null.
    _instance = this;
    Dispatcher::Subscribe(EventId::TankKilled, engine::On<&BattleKills::CheckDeath>(this), DEATH_CHECK_PRIORITY);
    Dispatcher::Subscribe(EventId::TankKilled, engine::On<&BattleKills::OnTankKilled>(this), KILL_PRIORITY);
    Dispatcher::Subscribe(EventId::MyTankRespawned, engine::On<&BattleKills::OnMyTankRespawned>(this));
    Dispatcher::Subscribe({EventId::TankRespawned, EventId::TankJoinedBattle},
                          engine::On<&BattleKills::OnUnitReturned>(this));
}

/// A unit dies once before its next respawn, however often another player says so.
void BattleKills::CheckDeath(const EventInfo_II& kill) {
    const int victimId = kill.int1;
    // The insertion fails if the id is already there, which marks a repeat. After unit 7 has died,
    // a second report of its death from another player is cancelled, until OnUnitReturned erases
    // the 7. An unknown victim is not recorded and passes as a first death.
    const bool isFirst = !BattleController::FindVehicle(victimId) || _fallen.insert(victimId).second;
    if (!isFirst && Dispatcher::RemoteSender()) kill.CancelForNextPriority();
}

void BattleKills::OnTankKilled(const KillEvent& kill) {
    VehicleController* victim = BattleController::FindVehicle(kill.victimId);
    if (!victim || !victim->IsAvailable()) return;
    const VehicleController* killer = BattleController::FindVehicle(kill.killerId);  // null if he has just left

    if (!victim->IsMine()) ZeroArmor(*victim);
    victim->SetIsAiming(false);
    victim->Explode();
    // IsMine also holds for the bots that this client runs, so one event can take both this branch
    // and the next.
    if (victim->IsMine()) OnOwnUnitDied(*victim, killer);
    if (killer && killer->IsMine()) OnOwnUnitKilled(*victim, *killer);
    if (AssistKillOn()) CheckAssist(*victim, kill.killerId);
    // Comes last because CheckAssist reads these shares. Left in place, damage from this life
    // would count towards an assist in the next.
    victim->Part<UnitHealth>().ClearKillAssistDamage();
}

void BattleKills::OnOwnUnitDied(VehicleController& victim, const VehicleController* killer) {
    ScoreCounter::DeathInto(victim, 1);
    // A bot's death changes the score and may start the round check. The statistics, table,
    // respawn and server report below are for the player himself.
    if (victim.IsBot()) {
        if (BattleController::Instance->IsTeamMode()) BattleController::Instance->AfterCountdown();
        return;
    }
    BattleStatistics::Count("Deaths");
    _lastOffender = killer && killer != &victim ? killer->PlayerId() : 0;  // his own mine is no enemy
    StatTable::Show(*BattleController::GameStat(), StatTable::TableState::AfterDeath);
    BattleRespawn::Instance->Begin();
    // Sends 0 if the killer's unit is gone. A death by his own mine reports the player's own
    // profile.
    _battleServer->Death(killer ? killer->Data().profileId : 0);
    AdvanceTask(BattleTaskAction::Die);
}

void BattleKills::OnOwnUnitKilled(const VehicleController& victim, const VehicleController& killer) {
    if (&victim == &killer || StaticContainer::AreFriends(&victim, &killer)) return;
    const int experience = BonusDispatcher::ExperienceBonusAmount(victim, killer, true);
    // A bot's kill skips the server, the statistics and the tasks, but still enters the queue
    // below for its score.
    if (!killer.IsBot()) {
        _battleServer->Kill(victim.Data().profileId, experience);
        BattleStatistics::Count("Frags");
        AdvanceTask(BattleTaskAction::Kill);
    }
    _uncreditedKills.push_back({victim.PlayerId(), killer.PlayerId(), experience});
    CreditLater();
}

// Each kill starts one routine, but the routine credits the oldest entry, not its own. If two
// kills fall together with delays of 0.4 and 0.1 s, the second routine wakes first and credits the
// first kill, so the order is kept.
engine::Routine BattleKills::CreditLater() {
    co_await engine::Seconds(engine::Random::Current().Range(0.f, LONGEST_CREDIT_DELAY));
    CreditOldestKill();
}

void BattleKills::Settle() {
    while (_instance && !_instance->_uncreditedKills.empty()) _instance->CreditOldestKill();
    // Follows the loop so that the row includes the kills just credited. Routines still waiting
    // will find the queue empty and do nothing.
    ScoreCounter::SettleMyRow();
}

void BattleKills::CreditOldestKill() {
    if (_uncreditedKills.empty()) return;  // settled meanwhile
    const Kill kill = _uncreditedKills.front();
    // Removed before the killer is looked up. Otherwise an entry whose killer has left would stay
    // in front, and the loop in Settle would never end.
    _uncreditedKills.pop_front();
    VehicleController* killer = BattleController::FindVehicle(kill.killerId);
    if (!killer) return;
    ScoreCounter::KillInto(*killer, 1);
    ScoreCounter::ScoreInto(*killer, float(kill.experience));
    if (killer->IsBot()) return;

    if (_profileInfo->IsBattleTutorial()) return;  // which pays no experience
    CheckRevenge(kill.victimId);
    // A victim without a row in the table brings no notice and does not count towards the streak,
    // but the experience is still announced.
    if (const auto* row = BattleController::GameStat()->Find(kill.victimId)) {
        Notifier::ShowBonus_OnMySideAtk((*row)->playerName);
        ++_countKilledEnemies;
        ShowExtrakill();
    }
    AnnounceExperience(float(kill.experience));
}

void BattleKills::CheckRevenge(int victimId) {
    if (victimId != _lastOffender) return;
    // Cleared so that one death can be avenged only once.
    _lastOffender = 0;
    Dispatcher::Send(EventId::RevengeDone, EventInfo_I(victimId));
    AdvanceTask(BattleTaskAction::Revenge);
}

/// Follows the kill's own notice.
engine::Routine BattleKills::ShowExtrakill() {
    co_await engine::Seconds(EXTRAKILL_COROUTINE_DELAY);
    const Streak* streak = std::ranges::find(STREAKS, _countKilledEnemies, &Streak::kills);
    if (streak == std::end(STREAKS)) co_return;
    Notifier::ShowBonus_Extrakill(streak->notice);
    // The count starts again after the twentieth kill, so a 25th in the same life earns Multikill
    // once more.
    if (streak->notice == BonusType::Expendable) _countKilledEnemies = 0;
}

// A required share of 1 or more turns assists off, as does a reward of zero.
bool BattleKills::AssistKillOn() const {
    return _gameData->rules.minPercentageDamageForAssist < 1 && _gameData->rules.percentageExpForAssist > 0;
}

void BattleKills::CheckAssist(const VehicleController& victim, int killerId) {
    VehicleController* own = BattleController::MyVehicle();
    const auto& damages = victim.Part<UnitHealth>().KillersDamage();
    // The killer gets no assist for his own kill, and someone who did no damage has no entry.
    const int* ownDamage = own && own->PlayerId() != killerId ? damages.Find(own->PlayerId()) : nullptr;
    if (!ownDamage) return;
    float total = 0;
    for (const auto& [attackerId, damage] : damages) total += float(damage);
    // The total includes the killer's damage. With 30 out of 120 the share is 0.25, which is
    // enough if the rule asks for 0.25 or less.
    if (float(*ownDamage) / total >= _gameData->rules.minPercentageDamageForAssist)
        CreditAssist(victim, *own, *ownDamage);
}

void BattleKills::CreditAssist(const VehicleController& victim, VehicleController& assistant, int damage) {
    if (&victim == &assistant || StaticContainer::AreFriends(&victim, &assistant)) return;
    const int experience = BonusDispatcher::ExperienceBonusAmount(victim, assistant, true);
    _battleServer->AssistKill(victim.MaxArmor(), damage, experience, victim.Data().profileId);

    // The server has been given the full experience, while the row here gets only the share: 0.5
    // of 40 adds 20.
    const float amount = _gameData->rules.percentageExpForAssist * float(experience);
    ScoreCounter::ScoreInto(assistant, amount);
    if (_profileInfo->IsBattleTutorial()) return;
    Notifier::ShowBonus_OnMySideAssistAtk(victim.PlayerName());
    AnnounceExperience(amount);
}
