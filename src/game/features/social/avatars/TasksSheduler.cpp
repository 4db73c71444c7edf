#include "game/features/social/avatars/TasksSheduler.h"

COMPONENT(SocialNetworks::Avatars::TasksSheduler);

namespace SocialNetworks::Avatars {

void TasksSheduler::Shedule(std::shared_ptr<Task> task) {
    _queue.push_back(std::move(task));
    if (_activeTasks < maxParallelTasks) RunQueue();
}

/// Runs waiting tasks one after another until none is left; up to `maxParallelTasks` calls do so at once. A task that
/// fails is logged.
engine::Flow TasksSheduler::RunQueue() {
    ++_activeTasks;
    while (!_queue.empty()) {
        const std::shared_ptr<Task> task = std::move(_queue.front());
        _queue.pop_front();
        try {
            co_await task->Run();
        } catch (const std::exception&) {
            engine::LogFailure("TasksSheduler");
        }
    }
    --_activeTasks;
}

}  // namespace SocialNetworks::Avatars
