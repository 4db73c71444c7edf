#pragma once
#include "engine/Engine.h"

namespace SocialNetworks::Avatars {

/// A piece of work that takes several frames.
class Task : public engine::Service {
public:
    virtual engine::Task<> Run() = 0;
};

/// Runs tasks in the order in which they were added, at most `maxParallelTasks` at a time.
class TasksSheduler : public engine::Component {
public:
    static TasksSheduler& Create(engine::SceneObject& object) { return object.Add<TasksSheduler>(); }

    void Shedule(std::shared_ptr<Task> task);
    int ActiveTasks() const { return _activeTasks; }

    int maxParallelTasks = 1;

private:
    engine::Flow RunQueue();

    std::deque<std::shared_ptr<Task>> _queue;
    int _activeTasks = 0;
};

}  // namespace SocialNetworks::Avatars
