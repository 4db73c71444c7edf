/*
 * Reads the daily tasks into counters keyed by action, whose Advance then adds the battle's steps
 * and reports only when enough has gathered since the last report.
 */
#include "game/features/battle/hud/tasks/BattleTasksData.h"

#include "engine/text/Strings.h"

namespace {
/// By its name in any letter case, or by its number.
std::optional<BattleTaskAction> ParseAction(const engine::Json& action) {
    const std::string text = action.IsInteger() ? action.ToText() : action.StringOr("");
    if (const auto number = engine::ParseInteger(text)) return engine::FromNumber<BattleTaskAction>(*number);
    return engine::FromNameIgnoringCase<BattleTaskAction>(text);
}
}  // namespace

// For an amount of 50 and a progress of 23, NotableProgress is 5 and PreviousDisplayedProgress 5 *
// floor(4.6) = 20, so the next display is due at 25. An amount below 1 gets a step of 1, which
// avoids a division by zero.
BattleTaskData::BattleTaskData(BattleTaskAction action, int amount, int progress)
    : Action(action),
      Amount(amount),
      Progress(progress),
      NotableProgress(amount >= 1 ? float(amount) / NOTABLE_PROGRESS_FRACTION : 1),
      PreviousDisplayedProgress(NotableProgress * std::floor(float(progress) / NotableProgress)) {}

bool BattleTaskData::Advance(int steps) {
    if (IsCompleted()) return false;
    // Added as double, so that the sum cannot overflow an int.
    Progress = engine::ToInt(double(Progress) + steps);
    // Completion is reported even when the last step was a small one.
    if (!IsCompleted() && float(Progress) - PreviousDisplayedProgress < NotableProgress) return false;
    PreviousDisplayedProgress = float(Progress);
    return true;
}

void BattleTasksData::InitializeTasksData(const engine::Json& dailyTasks) {
    for (const engine::Json& task : dailyTasks["tasks"].Items()) {
        const std::optional<BattleTaskAction> action = ParseAction(task["action"]);
        if (!action || task["isRewardReceived"].BoolOr(false)) continue;
        CurrentBattleTasks.try_emplace(*action, *action, engine::ToInt(task["amount"].DoubleOr(0)),
                                       engine::ToInt(task["progress"].DoubleOr(0)));
    }
}
