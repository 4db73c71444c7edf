#pragma once
#include "engine/Engine.h"
#include "game/features/report/BattleTaskAction.h"

/// A daily task as the battle counts it. This is for display only: the game server keeps the true progress.
struct BattleTaskData {
    /// A task is shown again after a tenth of its goal.
    static constexpr float NOTABLE_PROGRESS_FRACTION = 10;

    BattleTaskData(BattleTaskAction action, int amount, int progress);

    bool IsCompleted() const { return Progress >= Amount; }
    /// Counts towards an open task. True if that deserves a display.
    bool Advance(int steps);

    BattleTaskAction Action;
    int Amount, Progress;
    float NotableProgress, PreviousDisplayedProgress;
};

/// The player's daily tasks whose reward is not taken yet; the first of each action.
struct BattleTasksData {
    /// Reads the profile's "DailyTasks", and skips what it cannot understand.
    void InitializeTasksData(const engine::Json& dailyTasks);

    std::map<BattleTaskAction, BattleTaskData> CurrentBattleTasks;
};
