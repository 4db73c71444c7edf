/*
 * Reads the reward for a set of daily tasks and the rules for refreshing them.
 */
#include "game/state/config/sections/rewards/DailyTasksGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool DailyTasksGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    // Only a reward marks the group as set; the two refresh values below are read either way.
    if (section->Contains("Reward")) {
        Reward = section->ValuePrice("Reward");
        SetIsSet(true);
    }
    TasksRefreshingCycle = section->ValueInt("TasksRefreshingCycle");
    IsTasksRefreshingEnabled = section->ValueBool("TasksRefreshingEnabled");
    return true;
}

}  // namespace Novaru::Core::Engine
