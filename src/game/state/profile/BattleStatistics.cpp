#include "game/state/profile/BattleStatistics.h"

#include "game/common/data/JsonConversion.h"
#include "game/common/localization/Localizer.h"
#include "game/state/config/GameData.h"

namespace {

// clang-format off
constexpr std::string_view PER_BATTLE[] = {
    "EarnedReloadSpeedBoosters", "EarnedMoveSpeedBoosters", "EarnedAttackBoosters", "EarnedHeals", "EarnedMines",
    "EarnedGold", "EarnedSilver", "EarnedExperience", "EarnedMissiles", "Shoots", "Shoots_SACLOS", "Shoots_IRCM",
    "Hits", "Hits_SACLOS", "TakenHits", "TakenHits_SACLOS", "GivenDamage", "TakenDamage", "GivenDamage_SACLOS",
    "TakenDamage_SACLOS", "Deaths", "Frags", "Accuracy", "Accuracy_SACLOS", "Mileage", "EarnedFuel", "MyPlayerId",
    "RoomLevel", "ProperEndBattle", "PhotonDisconnect", "TanksInRoomQuantity", "PlayedTime",
    "MaxKillsInARowPerBattle", "ConnectionFailed", "GivenDamageGrenade", "GivenDamageMelee", "GivenDamageLandmine",
    "GivenDamageTurret", "GivenDamageTurretDrone", "GivenDamageExplosiveDrone", "TakenDamageGrenade",
    "TakenHitsGrenade", "TakenDamageLandmine", "TakenHitsLandmine", "TakenDamageMelee", "TakenHitsMelee",
    "TakenDamageDrone", "TakenDamageTurret", "TakenHitsTurret", "TakenDamageTurretDrone", "TakenHitsTurretDrone",
    "TakenDamageExplosiveDrone", "TakenHitsExplosiveDrone", "ImmortalityTakenDamage", "IsImmortal"};

// These names are stored in profiles, so misspelt ones must stay.
constexpr std::string_view TOTALS[] = {
    "TotalEarnedReloadSpeedBoosters", "TotalEarnedMoveSpeedBoosters", "TotalEarnedAttackBoosters", "TotalEarnedHeals",
    "TotalEarnedMines", "TotalEarnedGold", "TotalEarnedSilver", "TotalEarnedExperience", "TotalShoots", "TotalHits",
    "TotalShoots_SACLOS", "TotalHits_SACLOS", "TotalShoots_IRCM", "TotalGivenDemage", "TotalGivenDamage_SACLOS",
    "TotalDeaths", "TotalFrags", "TotalMileage", "TotalEarnedFuel", "BattlesCount", "OverralAccuracy",
    "OverralAccuracy_SACLOS", "TotalPlayedTime", "MaxKillsInARow"};
// clang-format on

/// The limit for totals from a damaged profile, so that adding a battle cannot overflow.
constexpr std::int64_t LARGEST_TOTAL = 1'000'000'000'000'000;

BattleStatistics::Statistics Zeros(std::span<const std::string_view> names) {
    BattleStatistics::Statistics zeros;
    for (const std::string_view name : names) zeros[name] = 0;
    return zeros;
}

/// In percent; halves go to the even neighbour.
std::int64_t AccuracyOf(std::int64_t hits, std::int64_t shots) {
    return shots < 1 ? 0 : std::llrint(float(hits) * 100 / float(shots));
}

}  // namespace

engine::PerRunOf<BattleStatistics::Statistics, BattleStatistics> BattleStatistics::BattleStats(Zeros(PER_BATTLE));

void BattleStatistics::Set(std::string_view name, std::int64_t value) {
    BattleStats.Change()[name] = value;
    onCounted->Raise(name);
}

std::int64_t BattleStatistics::Counted(std::string_view name) {
    const std::int64_t* value = BattleStats->Find(name);
    return value ? *value : 0;
}

void BattleStatistics::SetRevengeDone(bool isDone) {
    isRevengeDone.Change() = isDone;
    onCounted->Raise("Revenge");
}

void BattleStatistics::Forget() {
    for (Statistics* statistics : {&OverallBattleStats(), &BattleStats.Change()})
        for (auto& [name, count] : *statistics) count = 0;
}

void BattleStatistics::BeginBattle() {
    CalcOverallBattleStatistics();  // the last one's results may never have been shown
    BattleStats.Change() = Zeros(PER_BATTLE);
    *_isInTotals = false;
}

BattleStatistics::Statistics& BattleStatistics::OverallBattleStats() {
    static engine::PerRun<Statistics> totals(Zeros(TOTALS));
    return *totals;
}

void BattleStatistics::CalcOverallBattleStatistics() {
    if (std::exchange(*_isInTotals, true)) return;
    Statistics& totals = OverallBattleStats();
    for (const auto& [name, value] : *BattleStats) {
        const std::string total = name == "GivenDamage" ? "TotalGivenDemage" : "Total" + name;
        if (std::ranges::count(TOTALS, total) > 0) totals[total] += value;
    }

    const auto setAccuracy = [&](std::string_view name, std::int64_t hits, std::int64_t shots) {
        totals[name] = AccuracyOf(hits, shots);
    };
    setAccuracy("OverralAccuracy", totals["TotalHits"], totals["TotalShoots"]);
    setAccuracy("OverralAccuracy_SACLOS", totals["TotalHits_SACLOS"], totals["TotalShoots_SACLOS"]);
    std::int64_t& longestStreak = totals["MaxKillsInARow"];
    longestStreak = std::max(longestStreak, Counted("MaxKillsInARowPerBattle"));
    if (Counted("ProperEndBattle") == 1) ++totals["BattlesCount"];
}

std::string BattleStatistics::GetOverallBattleStatStringSafely(std::string_view key, const GameData& gameData) {
    if (const std::int64_t* total = OverallBattleStats().Find(key))
        return engine::ToText(*total, "N0", gameData.cultureInfo);
    engine::LogWarning("Key \"{0}\" not found in OverallBattleStats.", key);
    return Localizer::Instance->GetText("NoData");
}

void BattleStatistics::SetOverallBattleStatsDictionary(std::string_view json) {
    const auto stored = engine::Json::TryParse(json);
    if (!stored || !stored->IsObject()) return;
    Statistics& totals = OverallBattleStats();
    totals.clear();
    for (const auto& [name, value] : stored->Members()) {
        std::int64_t& total = totals[name];
        ConvertJson(value, total);
        total = std::clamp(total, -LARGEST_TOTAL, LARGEST_TOTAL);
    }
}

std::string BattleStatistics::OverallBattleStatsAsJson() {
    engine::Json stored = engine::Json::Object();
    for (const auto& [name, total] : OverallBattleStats()) stored.Set(name, total);
    return stored.ToText();
}

std::int64_t BattleStatistics::BattlesCount() {
    const std::int64_t* count = OverallBattleStats().Find("BattlesCount");
    return count ? *count : 0;
}
