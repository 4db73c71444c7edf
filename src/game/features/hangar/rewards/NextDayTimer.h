#pragma once
#include "game/common/localization/Clock.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"

/// The time until the server's next day, such as "5h 12m". It stops at 0.
inline std::string NextDayTimer(const ProfileInfo& profile) {
    const double now = Novaru::ProjectLayer::ProjectData::CorrectedCurrentTimeStamp().seconds;
    return Clock::GetTimerString(engine::ToInt(std::max(profile.nextDayServerTime - now, 0.0)));
}
