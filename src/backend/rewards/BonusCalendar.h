#pragma once
#include <cstdint>

/// The calendar of daily rewards: the profile's "DailyBattleBonus", and the older table that "DailyBonusIndex" counts.
/// The two share the day's one reward.
namespace backend {

class Call;

bool HasCalendar(Call& call);
/// Begins the first week. The options may have no calendar, and then nothing happens.
void OpenCalendar(Call& call);
/// Moves an open calendar on by so many days, of which the player has missed all but a taken first one.
void TurnCalendar(Call& call, std::int64_t daysPassed);
void TellCalendar(Call& call);

/// Pays today's cell, if it waits.
void TakeCalendarReward(Call& call);
/// Pays today's extra, if it waits and the reward state's "isVideoWatched" is set, which this uses up.
void TakeCalendarExtra(Call& call);
/// Pays today's reward from the older table, if it waits.
void TakeTableReward(Call& call);

}  // namespace backend
