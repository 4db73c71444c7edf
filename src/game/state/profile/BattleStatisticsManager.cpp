/*
 * Holds one table of named battle totals, starts it with zeros and moves it to and from JSON text.
 * OverallBattleStats owns the table and returns it by reference, so loading, saving and counting
 * work on the same entries, and a caller's change shows up in the next saved text. Loading
 * replaces the whole table, after which only the names in that text have entries.
 */
#include "game/state/profile/BattleStatisticsManager.h"

#include "game/common/data/JsonConversion.h"

namespace {

// Stored profiles know these names, misspelt ones too.
constexpr std::string_view TOTALS[] = {"TotalEarnedReloadSpeedBoosters",
                                       "TotalEarnedMoveSpeedBoosters",
                                       "TotalEarnedAttackBoosters",
                                       "TotalEarnedHeals",
                                       "TotalEarnedMines",
                                       "TotalEarnedGold",
                                       "TotalEarnedSilver",
                                       "TotalEarnedExperience",
                                       "TotalShoots",
                                       "TotalHits",
                                       "TotalShoots_SACLOS",
                                       "TotalHits_SACLOS",
                                       "TotalShoots_IRCM",
                                       "TotalGivenDemage",
                                       "TotalGivenDamage_SACLOS",
                                       "TotalDeaths",
                                       "TotalFrags",
                                       "TotalMileage",
                                       "TotalEarnedFuel",
                                       "BattlesCount",
                                       "OverralAccuracy",
                                       "OverralAccuracy_SACLOS",
                                       "TotalPlayedTime",
                                       "MaxKillsInARow"};

// Gives every listed name an entry, so that totals which were never loaded are still written out
// with all the names, each as 0.
BattleStatisticsManager::Statistics ZeroTotals() {
    BattleStatisticsManager::Statistics totals;
    for (const std::string_view name : TOTALS) totals[name] = 0;
    return totals;
}

}  // namespace

BattleStatisticsManager::Statistics& BattleStatisticsManager::OverallBattleStats() {
    // Built on the first call, so it does not depend on the initialisation order of other files.
    static engine::PerRun<Statistics> totals(ZeroTotals());
    return *totals;
}

void BattleStatisticsManager::SetOverallBattleStatsDictionary(std::string_view json) {
    const auto stored = engine::Json::TryParse(json);
    // Checked before the table is cleared, so an unusable text leaves the old totals whole.
    if (!stored || !stored->IsObject()) return;
    Statistics& totals = OverallBattleStats();
    totals.clear();
    // Indexing creates the entry that is then filled, so names outside TOTALS are kept and saved
    // again.
    for (const auto& [name, value] : stored->Members()) ConvertJson(value, totals[name]);
}

std::string BattleStatisticsManager::OverallBattleStatsAsJson() {
    engine::Json stored = engine::Json::Object();
    for (const auto& [name, total] : OverallBattleStats()) stored.Set(name, total);
    return stored.ToText();
}

std::int64_t BattleStatisticsManager::BattlesCount() {
    // A loaded text may lack this name, since loading drops the initial zeros.
    const std::int64_t* count = OverallBattleStats().Find("BattlesCount");
    return count ? *count : 0;
}
