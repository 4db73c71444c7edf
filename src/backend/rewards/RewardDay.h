#pragma once
#include <cstdint>

#include "engine/data/Json.h"

/// The player's day of rewards, which turns at his first save after midnight. Until then he collects from the day that
/// he sees.
namespace backend {

class Call;
struct Battle;

/// A quiet server counts the day's reward as taken, and pays a level's award with its battle.
bool AreRewardsQuiet(const Call& call);

/// The server's own notes in the profile: the "day" that the player sees, counted from 1970, and his "battles" since
/// the tutorial's, up to the number that opens the calendar. For reading and for changing; the reference holds until
/// the profile gains a member.
engine::Json& RewardState(Call& call);

/// Begins a new day if one has come, and opens the calendar for a newcomer who has earned it.
void TurnRewardDay(Call& call);
/// Tells the client the state of the calendar, the tasks, the quests and the level awards.
void TellRewards(Call& call);

/// Whether a battle that starts now is the tutorial's.
bool IsInBattleTutorial(Call& call);
/// Counts a settled battle for the tasks and the calendar.
void CountBattleForRewards(Call& call, const Battle& battle);

/// Pays the award of the next level that the player has reached; false if none is due.
bool PayLevelAward(Call& call);
/// A quiet server pays all that are due, since no page asks for them.
void PayLevelAwardsIfQuiet(Call& call);

}  // namespace backend
