/*
 * Hands queued tasks to free lines. A new task, a change of permission and the end of a display
 * each lead to TryDisplayNextTask, which fills as many lines as it can. _activeTasks holds the
 * lines whose display time is still running.
 */
#include "game/features/battle/hud/tasks/BattleTasksDisplayScheduler.h"

#include "game/features/battle/hud/tasks/BattleTasksPanelItem.h"

COMPONENT(BattleTasksDisplayScheduler);

void BattleTasksDisplayScheduler::Init(std::vector<Item> items, float itemDisplayingTime) {
    _tasksPanelItems = std::move(items);
    _itemDisplayingTime = itemDisplayingTime;
}

void BattleTasksDisplayScheduler::EnqueueTask(const BattleTaskData& task) {
    _tasksDisplayingQueue.push_back(&task);
    TryDisplayNextTask();
}

void BattleTasksDisplayScheduler::SetCanTaskDisplaying(bool isAllowed) {
    _canTasksDisplaying = isAllowed;
    for (BattleTasksPanelItem* item : _activeTasks) item->SetVisibility(isAllowed);
    TryDisplayNextTask();
}

void BattleTasksDisplayScheduler::TryDisplayNextTask() {
    if (!_canTasksDisplaying) return;
    for (const Item& item : _tasksPanelItems) {
        // The queue is checked first, so that no line is marked as busy without a task.
        if (_tasksDisplayingQueue.empty() || !_activeTasks.insert(item.Get()).second) continue;
        item->SetTaskData(*_tasksDisplayingQueue.front());
        _tasksDisplayingQueue.pop_front();
        Display(item);
    }
}

// Takes the item by value, as it outlives the caller's loop and reorders the list that the
// caller's reference points into.
engine::Routine BattleTasksDisplayScheduler::Display(Item item) {
    co_await engine::Seconds(_itemDisplayingTime);
    item->SetVisibility(false);
    _activeTasks.erase(item.Get());
    // The finished line goes to the end: from A, B it becomes B, A, and B slides up to slot 0.
    std::erase(_tasksPanelItems, item);
    _tasksPanelItems.push_back(item);
    for (std::size_t slot = 0; slot < _tasksPanelItems.size(); ++slot) _tasksPanelItems[slot]->AnimateItemShift(slot);

    while (item->IsShifting()) co_await engine::NextFrame();
    TryDisplayNextTask();
}
