#pragma once
#include "game/state/config/sections/contests/WeeklyAwardCommon.h"

namespace NV::Models {

using Novaru::Core::WeeklyAwards::Common::WeeklyAwardsArea;

/// A prize of the weekly tournament, on offer or won: `Area`, `Place`, `AreaName` and `Award`.
struct WeeklyAward : Novaru::Core::WeeklyAwards::Common::WeeklyAwardCommon {
    /// Throws std::invalid_argument for a place below 1.
    WeeklyAward(WeeklyAwardsArea area, const JsonPrefs& award) : WeeklyAwardCommon(area, award) {
        if (Place < 1) throw std::invalid_argument("Cannot be zero or negative! (Parameter 'place')");
        if (award.Contains("id")) NotificationId = award.ValueInt("id");
    }

    /// By which the server wants to hear that the player has taken note. Servers may give none.
    std::optional<int> NotificationId;
};

}  // namespace NV::Models
