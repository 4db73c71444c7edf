/*
 * Turns the list of daily bonuses into a map from day to price.
 */
#include "game/state/config/sections/rewards/DailyBonusData.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::DailyBonus::Common {

DailyBonusData::DailyBonusData(const JsonPrefs& options) {
    Engine::ForEachEntry(options, "DailyBonus", [&](const engine::Json& entry) {
        const JsonPrefs day(entry);
        Engine::AddUnique(DailyBonusesDict, day.ValueInt("day"), day.ValuePrice("price"));
    });
    // This counts the entries and is not the highest day: days 1, 2 and 7 give 3.
    DailyBonusDaysCount = int(DailyBonusesDict.size());
}

}  // namespace Novaru::Core::DailyBonus::Common
