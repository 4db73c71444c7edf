#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/async/UnderWay.h"
#include "engine/async/Waits.h"

namespace engine {

/// Threads that run jobs in the order in which they were added. The destructor waits for the running ones.
class WorkerPool {
public:
    WorkerPool();
    ~WorkerPool();
    void Run(std::move_only_function<void()> job);

private:
    void Work(std::stop_token stop);
    std::mutex _mutex;
    std::condition_variable_any _hasJobs;
    std::deque<std::move_only_function<void()>> _jobs;
    std::vector<std::jthread> _threads;
};

/// Computes on another thread: `auto mesh = co_await OnWorker([text = _text] { return Parse(text); });`.
/// The work gets copies, never objects. Everything behind the co_await is on the main thread again.
template <class Work> Task<std::invoke_result_t<Work>> OnWorker(Work work) {
    using Result = std::invoke_result_t<Work>;
    using Kept = std::conditional_t<std::is_void_v<Result>, std::monostate, Result>;
    Completion<std::shared_ptr<Kept>> done;
    FrameLoop::Current().Workers().Run([work = std::move(work), done, underWay = UnderWay()]() mutable {
        std::shared_ptr<Kept> result;
        std::exception_ptr failure;
        try {
            if constexpr (std::is_void_v<Result>) work();
            else result = std::make_shared<Kept>(work());
        } catch (...) {
            failure = std::current_exception();
        }
        OnMainThread([done = std::move(done), result = std::move(result), failure = std::move(failure)]() mutable {
            if (failure) done.Fail(std::move(failure));
            else done.Set(std::move(result));
        });
    });
    [[maybe_unused]] auto result = co_await done;
    if constexpr (!std::is_void_v<Result>) co_return std::move(*result);
}

}  // namespace engine
