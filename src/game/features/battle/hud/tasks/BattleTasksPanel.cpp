/*
 * Links the battle's events to the task lines. OnWake reads the tasks, subscribes, makes the lines
 * and gives them to a scheduler that it adds to its own object. After that each update is looked
 * up by its action, counted, and queued for display if Advance approves. In the battle tutorial
 * OnWake returns before any of this, so the handlers are not subscribed and the scheduler is not
 * made.
 */
#include "game/features/battle/hud/tasks/BattleTasksData.h"
#include "game/features/battle/hud/tasks/BattleTasksDisplayScheduler.h"
#include "game/features/battle/hud/tasks/BattleTasksPanelItem.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;

/// Counts the player's daily tasks from the battle's events, and shows one for a moment when it has made notable
/// progress.
class BattleTasksPanel : public engine::Component {
protected:
    void OnWake() override;

private:
    static constexpr std::size_t DISPLAYING_TASKS_COUNT = 2;

    void UpdateAndCheckTasksProgresses(const TaskEvent& update);
    void OnStatsTableChangeVisibilityHandler(bool isShown) { _tasksDisplayScheduler->SetCanTaskDisplaying(!isShown); }

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Template _itemPrefab;
    engine::Ref<engine::SceneObject> _itemsParent;
    float _taskItemDisplayTime = 3;

    // The scheduler queues pointers to the tasks in this map, so entries must stay in it once
    // updates have begun.
    BattleTasksData _data;
    engine::Ref<BattleTasksDisplayScheduler> _tasksDisplayScheduler;
};

COMPONENT(BattleTasksPanel, _itemPrefab, _itemsParent, _taskItemDisplayTime);

void BattleTasksPanel::OnWake() {
    if (_profileInfo->IsBattleTutorial()) return;
    _data.InitializeTasksData(_profileInfo->questsDict);
    Dispatcher::Subscribe(EventId::BattleTaskUpdated, On<&BattleTasksPanel::UpdateAndCheckTasksProgresses>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility,
                          On<&BattleTasksPanel::OnStatsTableChangeVisibilityHandler>(this));

    std::vector<BattleTasksDisplayScheduler::Item> items;
    for (std::size_t slot = 0; slot < DISPLAYING_TASKS_COUNT; ++slot) {
        const auto& item = items.emplace_back(_itemPrefab.CopyTo(*_itemsParent).Get<BattleTasksPanelItem>());
        // The slot must match the index in items, because the scheduler takes a line's index as
        // its slot.
        item->PutInSlot(slot);
        item->SetVisibility(false);
    }
    _tasksDisplayScheduler = &Owner().Add<BattleTasksDisplayScheduler>();
    _tasksDisplayScheduler->Init(std::move(items), _taskItemDisplayTime);
}

void BattleTasksPanel::UpdateAndCheckTasksProgresses(const TaskEvent& update) {
    // An action without an open task is simply not found, and its event has no effect.
    const auto found = _data.CurrentBattleTasks.find(BattleTaskAction(update.action));
    if (found != _data.CurrentBattleTasks.end() && found->second.Advance(update.amount))
        _tasksDisplayScheduler->EnqueueTask(found->second);
}
