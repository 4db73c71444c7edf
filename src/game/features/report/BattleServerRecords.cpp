// The contents of a battle's records.
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/IMoveRecorder.h"
#include "game/features/report/IRunningBattle.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

using engine::Json;
using Novaru::Core::Enums::BonusType;

namespace Http {

namespace {

/// Every record repeats these statistics, under their names with a small first letter.
constexpr std::string_view REPORTED_STATISTICS[] = {"Shoots",
                                                    "Hits",
                                                    "TakenHits",
                                                    "GivenDamage",
                                                    "TakenDamage",
                                                    "GivenDamageGrenade",
                                                    "TakenDamageGrenade",
                                                    "GivenDamageLandmine",
                                                    "TakenDamageLandmine",
                                                    "TakenHitsGrenade",
                                                    "TakenHitsLandmine",
                                                    "TakenHitsTurret",
                                                    "TakenHitsMelee",
                                                    "TakenDamageMelee",
                                                    "GivenDamageTurret",
                                                    "TakenDamageTurret",
                                                    "GivenDamageTurretDrone",
                                                    "TakenDamageTurretDrone",
                                                    "GivenDamageExplosiveDrone",
                                                    "TakenDamageExplosiveDrone"};

// Describes the own unit once, so that odometer and armour in one record come from the same
// moment. Without a running battle or an own unit, the odometer falls back to the counted
// "Mileage" and "clientArmor" is left out.
Json StatisticsNow() {
    const auto unit = IRunningBattle::Current ? IRunningBattle::Current->DescribeOwnUnit() : std::nullopt;
    Json stats = Json::Object({{"odometer", unit ? Json(unit->odometer) : Json(BattleStatistics::Counted("Mileage"))}});
    // Lowers just the first letter and keeps the rest, so "GivenDamageGrenade" is sent as
    // "givenDamageGrenade".
    for (const std::string_view name : REPORTED_STATISTICS)
        stats.Set(engine::ToLowerAscii(name.substr(0, 1)).append(name.substr(1)), BattleStatistics::Counted(name));
    if (unit) stats.Set("clientArmor", unit->armor);
    // TakeMarks hands over the marks gathered since its last call, so building a record uses them
    // up. Call this function once per record, or the marks go into a result that nobody queues.
    if (IMoveRecorder::Current && IMoveRecorder::Current->IsRecording())
        stats.Set("positionMarks", IMoveRecorder::Current->TakeMarks());
    return stats;
}

// The price travels as text, not as a number: 50 becomes {"currency": "Gold", "value": "50"}.
Json InGold(int price) { return Json::Object({{"currency", "Gold"}, {"value", std::to_string(price)}}); }

}  // namespace

// Besides listening for pick-ups, this ties KeepUnanswered to quitting and pausing. The pause
// handler ignores its flag, so KeepUnanswered runs whatever value the flag has.
void BattleServer::OnStart() {
    Dispatcher::Subscribe(EventId::ItemTaken, engine::On<&BattleServer::OnItemTaken>(this));
    auto& run = engine::Runtime::Current();
    run.onQuit.Add(engine::On<&BattleServer::KeepUnanswered>(this));
    run.onPause.Add(engine::On(this, [this](bool) { KeepUnanswered(); }));  // a phone may end a paused game
}

// GameData may be absent at this point, so its flag is cleared only while an instance is there.
void BattleServer::OnDestroyed() {
    if (GameData::Instance) GameData::Instance->SetInBattle(false);
}

// Every record of this class goes through here. The caller gives the path and the fields of its
// own; this adds the statistics, ping, clocks and number, then stores the whole as text. It only
// appends to the report's list and sends nothing itself. Because the text is made at once, later
// changes to the statistics do not alter a queued record.
void BattleServer::Queue(std::string_view path, Json record) {
    const auto& battle = IRunningBattle::Current;
    record.Set("stats", StatisticsNow());
    record.Set("ping", _realtime->roundTripTime);
    record.Set("timestamp", engine::ToInt<std::int64_t>(GameData::CurrentTimeStamp().seconds));
    // Both battle times are whole seconds, one by the local clock and one by the network's;
    // without a running battle both are 0.
    record.Set("timeInBattle", battle ? engine::ToInt(battle->SecondsByLocalClock()) : 0);
    record.Set("timeInBattlePhoton", battle ? engine::ToInt(battle->SecondsByNetworkClock()) : 0);
    record.Set("path", path);
    // The record takes the present number and the counter then moves on: with nextEventId at 7,
    // this record gets 7 and the next one 8. The counter belongs to the report, next to the list,
    // so numbers follow the order of queuing.
    record.Set("eventId", _report->nextEventId++);
    _report->records.push_back(record.ToText());
}

void BattleServer::StartTimer(int secondsFromStart) {
    // The exchange raises the flag and returns its old value, so the first call queues the record
    // and later calls do nothing, even with another number of seconds.
    if (!std::exchange(_isBattleBegin, true)) Queue("/battle/begin", Json::Object({{"timeStarted", secondsFromStart}}));
}

void BattleServer::Kill(int victimId, int experience) {
    // Kills, assists and pick-ups in the battle tutorial leave no record. Deaths, reloads and
    // purchases have no such check and are queued there too.
    if (_profileInfo->IsBattleTutorial()) return;
    Queue("/battle/kill", Json::Object({{"victimId", victimId}, {"experience", experience}}));
}

void BattleServer::AssistKill(int allHealth, int givenAssistDamage, int experience, int victimId) {
    if (_profileInfo->IsBattleTutorial()) return;
    Queue("/battle/assistKill", Json::Object({{"allHealth", allHealth},
                                              {"givenAssistDamage", givenAssistDamage},
                                              {"experience", experience},
                                              {"victimId", victimId}}));
}

void BattleServer::Death(int killerId) { Queue("/battle/death", Json::Object({{"killerId", killerId}})); }

void BattleServer::UseConsumable(int consumableId) {
    Queue("/battle/useConsumable", Json::Object({{"consumableId", consumableId}}));
}

void BattleServer::Reload(float reloadTime) { Queue("/battle/reload", Json::Object({{"reloadTime", reloadTime}})); }

void BattleServer::BuyRespawnBonus(BonusType type, int goldPrice) {
    // The bonus goes out under its text name rather than its number.
    Queue("/battle/buyBonus", Json::Object({{"type", engine::ToText(type)}, {"price", InGold(goldPrice)}}));
}

/// The winner of the gold rush is paid from this, so it is reported even if the payer's game ends a moment later.
void BattleServer::BuyGameProlongation(int goldPrice) {
    // The duration comes from the game rules, not from the caller, so the record states the length
    // that the rules hold at this moment.
    Queue("/battle/buyProlongation",
          Json::Object({{"duration", _gameData->rules.prolongTimeAddition}, {"price", InGold(goldPrice)}}));
    // Raised after the record has joined the list, so whoever acts on the flag finds the record
    // there.
    _report->isUrgent = true;
}

// There are no fields to add here; the path alone tells what happened, and Queue supplies the
// rest.
void BattleServer::BuyHastenRespawn() { Queue("/battle/buyHastenRespawn"); }

void BattleServer::ReL() { Queue("/battle/forceRespawn"); }

void BattleServer::OnItemTaken(const PickUpEvent& item) {
    const auto& battle = IRunningBattle::Current;
    // The battle is tested first because the next condition calls it. Pick-ups by other players
    // arrive through the same event and are dropped here.
    if (!battle || item.playerId != battle->OwnPlayerId() || _profileInfo->IsBattleTutorial()) return;
    // A number that yields no BonusType leaves this empty, and the pick-up then goes unreported.
    const auto type = engine::FromNumber<BonusType>(item.bonusType);
    if (type) Queue("/battle/takeItem", Json::Object({{"item", engine::ToText(*type)}, {"amount", item.amount}}));
}

}  // namespace Http
