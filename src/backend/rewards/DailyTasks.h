#pragma once
#include <cstdint>
#include <string_view>

/// The profile's "DailyTasks": sets of an easy, a normal and a hard task from the "tasks" of `tasks.json`.
namespace backend {

class Call;
struct Battle;

/// Pays the finished tasks that the player has not collected, and deals the new day's first set, which ends at this
/// Unix time.
void TurnTasks(Call& call, std::int64_t expirationTime);
/// Deals another task in the place of each that is still to do but no longer among the rules' "tasks".
void ReplaceRetiredTasks(Call& call);
/// Sends the client both lists: it would clear the one that is missing.
void TellTasksAndQuests(Call& call);

void CountBattleForTasks(Call& call, const Battle& battle);
/// Counts a purchase for the task with this action, such as "buyFuel".
void CountPurchaseForTasks(Call& call, std::string_view action);

/// These refuse the call unless the reward is due.
void CollectTask(Call& call, std::int64_t slot);
void CollectSet(Call& call);

}  // namespace backend
