#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"
#include "game/state/config/sections/contests/WeeklyAwardCommon.h"

namespace NV::Models {
using Novaru::Core::WeeklyAwards::Common::WeeklyAwardsArea;
}

/// The awards of the weekly tournament, by area.
class WeeklyAwardsInfo : public engine::Service {
public:
    /// The first prize of the area; empty if the area has no awards.
    virtual std::optional<Novaru::Core::Prices::Common::Price> FirstAward(NV::Models::WeeklyAwardsArea area) const = 0;
};
