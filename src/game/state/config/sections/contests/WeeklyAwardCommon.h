#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::WeeklyAwards::Common {

/// Among whom a place in the tournament is won.
NAMED_ENUM(WeeklyAwardsArea, int, World, Country, Region, Clans)

/// The prize for one place in one area.
struct WeeklyAwardCommon {
    WeeklyAwardCommon(WeeklyAwardsArea area, const JsonPrefs& award)
        : Area(area),
          AreaName(award.ValueString("name")),
          Award(award.ValuePrice("price")),
          Place(award.ValueInt("place")) {}

    WeeklyAwardsArea Area;
    std::string AreaName;
    std::optional<Prices::Common::Price> Award;
    int Place;
};

}  // namespace Novaru::Core::WeeklyAwards::Common
