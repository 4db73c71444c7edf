/*
 * Copies the server's answer about a finished battle into plain fields, and derives a few figures
 * from them. The place, the award and the flags of how the battle ended come from the "result"
 * part, the counters from "stats". `DoubleIncome` changes the loaded amounts in place, so it has
 * to follow `load`.
 */
#include "game/features/report/BattleResult.h"

#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "game/common/data/JsonPrefs.h"

namespace Http {

namespace {

// The float product keeps the fraction until the final conversion: 7 hits of 20 shots give 700 /
// 20 = 35. The check keeps a battle without shots from dividing by zero.
int AccuracyOf(int hits, int shots) { return shots > 0 ? engine::ToInt(float(hits) * 100 / float(shots)) : 0; }

}  // namespace

void BattleResult::load(const engine::Json& answer) {
    const JsonPrefs prefs(answer);
    isFetched = true;
    // An answer without a place gives 0 here, not the 100 that the field holds before loading.
    place = prefs.ValueInt("result/place");
    isProperBattleEnd = prefs.ValueBool("result/isProperBattleEnd");
    isEnoughPlayers = prefs.ValueBool("result/isEnoughPlayers");
    // An award that cannot be read is logged and keeps its old value, and the statistics below are
    // still loaded.
    try {
        award = prefs.ValuePrice("result/award").value_or(award);
    } catch (const std::exception&) {
        engine::LogFailure("The battle's award");
    }

    const JsonPrefs stats(prefs.ValueObjectDict("stats"));
    gold = stats.ValueInt("gold");
    silverBase = stats.ValueInt("silverBase");
    silverVIP = stats.ValueInt("silverVIP");
    questSilverBase = stats.ValueInt("questSilverBase");
    questSilverVIP = stats.ValueInt("questSilverVIP");
    questGold = stats.ValueInt("questGold");
    experienceBase = stats.ValueInt("experienceBase");
    experienceVIP = stats.ValueInt("experienceVIP");
    fuel = stats.ValueInt("fuel");
    speedBoosters = stats.ValueInt("speedBoosters");
    reloadBoosters = stats.ValueInt("reloadBoosters");
    attackBoosters = stats.ValueInt("attackBoosters");
    heals = stats.ValueInt("heals");
    mines = stats.ValueInt("mines");
    missiles = stats.ValueInt("missiles");
    shoots = stats.ValueInt("shoots");
    shootsSaclos = stats.ValueInt("shootsSaclos");
    shootsIrcm = stats.ValueInt("shootsIrcm");
    hits = stats.ValueInt("hits");
    hitsSaclos = stats.ValueInt("hitsSaclos");
    takenHits = stats.ValueInt("takenHits");
    takenHitsSaclos = stats.ValueInt("takenHitsSaclos");
    givenDamage = stats.ValueInt("givenDamage");
    givenDamageSaclos = stats.ValueInt("givenDamageSaclos");
    takenDamage = stats.ValueInt("takenDamage");
    takenDamageSaclos = stats.ValueInt("takenDamageSaclos");
    frags = stats.ValueInt("frags");
    deaths = stats.ValueInt("deaths");
    maxKillsInARow = stats.ValueInt("maxKillsInARow");
    assistKills = stats.ValueInt("assistKills");
    mileage = stats.ValueFloat("mileage");
    isBattleAsVip = stats.ValueBool("isBattleAsVip");
    isDoubleExp = stats.ValueBool("isDoubleExp");
    isNewbie = stats.ValueBool("isNewbie");
}

void BattleResult::DoubleIncome() {
    // The quest shares are doubled along with the totals that contain them: 300 silver with 50
    // from a quest becomes 600 with 100. Gold, quest gold and fuel stay as they are. Each call
    // doubles again, so two calls give four times the income.
    for (int* amount :
         {&award.value, &silverBase, &silverVIP, &questSilverBase, &questSilverVIP, &experienceBase, &experienceVIP})
        *amount *= 2;
}

int BattleResult::Accuracy() const { return AccuracyOf(hits, shoots); }

int BattleResult::AccuracySaclos() const { return AccuracyOf(hitsSaclos, shootsSaclos); }

}  // namespace Http
