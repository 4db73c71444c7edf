#pragma once
#include "engine/Engine.h"

class BattleTasksPanelItem;
struct BattleTaskData;

/// Gives each task that is to be shown a line for a while. Tasks wait in a queue while all lines are busy.
class BattleTasksDisplayScheduler : public engine::Component {
public:
    using Item = engine::Ref<BattleTasksPanelItem>;

    void Init(std::vector<Item> items, float itemDisplayingTime);
    /// The task is read when its turn comes, so it must live as long as the scheduler.
    void EnqueueTask(const BattleTaskData& task);
    /// While this is off, no display begins, and those that run go on unseen.
    void SetCanTaskDisplaying(bool isAllowed);

private:
    void TryDisplayNextTask();
    engine::Routine Display(Item item);

    std::vector<Item> _tasksPanelItems;  // in the order of their slots
    std::set<BattleTasksPanelItem*> _activeTasks;
    std::deque<const BattleTaskData*> _tasksDisplayingQueue;
    float _itemDisplayingTime = 0;
    bool _canTasksDisplaying = true;
};
