#pragma once
#include <cstdint>

/// The calendar of daily rewards: the profile's "DailyBattleBonus", and the older table that "DailyBonusIndex" counts.
/// The two share the day's one reward.
namespace backend {

class Call;

bool HasCalendar(Call& call);
/// Begins the first week. The options may have no calendar, and then nothing happens.
void OpenCalendar(Call& call);
/// Advances an open calendar by this many days. They count as missed, except for the first if its reward was taken.
void TurnCalendar(Call& call, std::int64_t daysPassed);
void TellCalendar(Call& call);

/// Pays the reward of today's cell, unless it was paid already.
void TakeCalendarReward(Call& call);
/// Pays today's extra reward, unless it was paid already, if the reward state's "isVideoWatched" is set. Clears that
/// flag.
void TakeCalendarExtra(Call& call);
/// Pays today's reward from the older table, unless it was paid already.
void TakeTableReward(Call& call);

}  // namespace backend
