#pragma once
#include <cstdint>

#include "engine/data/Json.h"

/// The player's day of rewards, which turns at his first save after midnight. Until then he collects from the day that
/// he sees.
namespace backend {

class Call;
struct Battle;

/// Whether the server runs without the client's reward pages: the day's reward counts as taken, and a level's award is
/// paid with the battle that reached the level.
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
/// Pays all awards that are due, if no page of the client asks for them.
void PayLevelAwardsIfQuiet(Call& call);

}  // namespace backend
