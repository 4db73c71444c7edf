/*
 * Reads the map bonus settings from the JSON options of a battle, each key laid over a default.
 */
#include "game/features/report/BattleOptions.h"

#include "game/common/data/JsonPrefs.h"

namespace Http {

void BonusDispatcher::load(const engine::Json& settings) {
    // The reads below fall back on the field's present value, so without the reset a missing key
    // would keep the number of an earlier battle: a `bonusesInRoom` of 6 would stay 6 instead of
    // returning to 4.
    reset();
    const JsonPrefs prefs(settings);
    const auto read = [&](std::string_view key, int& value) { value = prefs.ValueInt(key, value); };
    read("bonusesInRoom", bonusesInRoom);
    bonusRefreshInterval = prefs.ValueFloat("bonusRefreshInterval", bonusRefreshInterval);
    read("healthBonusChance", healthBonusChance);
    read("fuelBonusChance", fuelBonusChance);
    read("attackBonusChance", attackBonusChance);
    read("reloadBonusChance", reloadBonusChance);
    read("speedupBonusChance", speedupBonusChance);
    read("landmineBonusChance", landmineBonusChance);
    read("missileBonusChance", missileBonusChance);
}

void BattleOptions::load(const engine::Json& options) {
    loaded = true;
    bonusDispatcher.load(JsonPrefs(options).ValueObjectDict("BonusDispatcher"));
}

}  // namespace Http
