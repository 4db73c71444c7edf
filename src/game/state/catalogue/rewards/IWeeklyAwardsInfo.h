#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/rewards/WeeklyAward.h"

/// The prizes that the weekly tournament offers, by area.
class IWeeklyAwardsInfo {
public:
    /// The first prize of the area; empty if the area has no awards.
    virtual std::optional<Novaru::Core::Prices::Common::Price> FirstAward(NV::Models::WeeklyAwardsArea area) const = 0;

protected:
    ~IWeeklyAwardsInfo() = default;
};
