/*
 * Answers from the configured calendar and the player's profile which reward is due today and
 * whether its regular and video parts can be taken. It stores references only, so answers follow
 * changes in the profile, and both objects must outlive it.
 */
#pragma once
#include <vector>

#include "game/state/config/sections/rewards/DailyBattleBonusGroup.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::SubCore::DailyBattleBonus {

/// What the calendar offers the player today.
class DailyBattleBonusModel {
public:
    DailyBattleBonusModel(const Core::Engine::DailyBattleBonusGroup& group, const ProfileInfo& profile)
        : _group(group), _profile(profile) {}

    const std::vector<DailyBattleBonusInfo>& Days() const { return _group.DailyBattleBonusInfos; }

    /// Null if the profile's day lies outside the calendar.
    const Core::Entity::Common::EntityVipWithAdsCommon* TodaysReward() const {
        const int day = _profile.dailyBonusDay;
        // Day 1 is the first element. Day 0 and days past the end give null, so callers must
        // check.
        return day >= 1 && day <= std::ssize(Days()) ? &Days()[std::size_t(day - 1)].Entity : nullptr;
    }

    bool IsDailyBonusAvailable() const { return _profile.isDailyBonusAvailable; }

    bool IsAdsBonusAvailable() const {
        const auto* reward = TodaysReward();
        if (!reward || !_profile.isDailyAdsBonusAvailable) return false;
        // A video bonus needs something to give: an amount, a lifetime or a price that is not
        // zero. The price is optional and is tested before it is read.
        return reward->AdsAmount != 0 || reward->AdsLifetime != 0 ||
               (reward->AdsSimplePrice && reward->AdsSimplePrice->value != 0);
    }

private:
    const Core::Engine::DailyBattleBonusGroup& _group;
    const ProfileInfo& _profile;
};

}  // namespace Novaru::SubCore::DailyBattleBonus
