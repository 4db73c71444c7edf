/*
 * Fills a line with a task's text and slides it between slots, keeping the running slide in _shift
 * so that a new one can replace it and others can wait for its end.
 */
#include "game/features/battle/hud/tasks/BattleTasksPanelItem.h"

#include "engine/interface/TextMesh.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/hud/tasks/BattleTasksData.h"

COMPONENT(BattleTasksPanelItem, _wrapper, _completedIcon, _lblBattleTask, _finishedTaskColor, _itemSpace);

void BattleTasksPanelItem::SetTaskData(const BattleTaskData& task) {
    const std::string text = Localizer::Instance->GetText(fmt::format("qst{}", engine::NameOf(task.Action)),
                                                          fmt::format("{0}/{1}", task.Progress, task.Amount));
    _lblBattleTask->SetText(task.IsCompleted() ? HelpTools::ToColorCodeString(_finishedTaskColor) + text : text);
    _completedIcon->SetActive(task.IsCompleted());
    SetVisibility(true);
}

void BattleTasksPanelItem::AnimateItemShift(std::size_t slot) {
    // Two slides at once would both set the position in each frame.
    _shift.Stop();
    _shift = Shift(PlaceOf(slot));
}

engine::Routine BattleTasksPanelItem::Shift(glm::vec3 goal) {
    const glm::vec3 start = Owner().Position();
    // Unscaled time keeps the slide's pace when the game's time is slowed or halted.
    for (float elapsed = 0; elapsed < SHIFT_ANIMATION_TIME; elapsed += float(engine::Time().unscaledDelta)) {
        Owner().SetPosition(glm::mix(start, goal, elapsed / SHIFT_ANIMATION_TIME));
        co_await engine::NextFrame();
    }
    // The loop ends without having drawn the full way, so the exact goal is set here.
    Owner().SetPosition(goal);
}
