/*
 * Threads take jobs from one locked queue and run them with the lock released. On destruction,
 * jobs not yet started are dropped.
 */
#include "engine/async/Worker.h"

namespace engine {

WorkerPool::WorkerPool() {
    // Counting from 1 leaves a core for the main thread: 8 cores give 7 workers, and 0 to 3 give
    // 2.
    for (unsigned i = 1; i < std::max(3u, std::thread::hardware_concurrency()); ++i)  // 0: unknown
        _threads.emplace_back([this](std::stop_token stop) { Work(stop); });
}

WorkerPool::~WorkerPool() {
    for (auto& thread : _threads) thread.request_stop();  // all before the first is waited for
}

void WorkerPool::Run(std::move_only_function<void()> job) {
    std::lock_guard lock(_mutex);
    _jobs.push_back(std::move(job));
    _hasJobs.notify_one();
}

void WorkerPool::Work(std::stop_token stop) {
    std::unique_lock lock(_mutex);
    while (_hasJobs.wait(lock, stop, [this] { return !_jobs.empty(); }) && !stop.stop_requested()) {
        auto job = std::move(_jobs.front());
        _jobs.pop_front();
        lock.unlock();
        job();
        // Destroys the job's captures while the lock is free; at the end of the scope it would be
        // held.
        job = {};
        lock.lock();
    }
}

}  // namespace engine
