#pragma once
#include "game/common/prices/Price.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The reward for a whole set of daily tasks, and how many sets there are.
class DailyTasksGroup : public GameDataItemOf<DailyTasksGroup> {
public:
    DailyTasksGroup() : GameDataItemOf("DailyTasks") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::optional<Prices::Common::Price> Reward;
    int TasksRefreshingCycle = 0;  // 0: without limit
    bool IsTasksRefreshingEnabled = false;
};

}  // namespace Novaru::Core::Engine
