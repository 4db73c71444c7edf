#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::DailyBonus::Common {

/// The calendar of daily bonuses.
struct DailyBonusData {
    /// Reads the options' list "DailyBonus". Throws if a day is there twice.
    explicit DailyBonusData(const JsonPrefs& options);

    int DailyBonusDaysCount = 0;
    engine::OrderedMap<int, std::optional<Prices::Common::Price>> DailyBonusesDict;  // by day
};

}  // namespace Novaru::Core::DailyBonus::Common
