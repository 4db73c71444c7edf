#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "backend/http/TurnQueue.h"

namespace backend {

/// A fixed number of threads that work for many senders in turn.
class Turns {
public:
    using Work = std::function<void()>;

    explicit Turns(int threads);
    /// Waits for the work that has begun, and drops the rest.
    ~Turns();

    /// Work of one sender is begun in the order in which it came. It must not throw.
    void Add(const std::string& sender, Work work);

private:
    void Run(const std::stop_token& stop);

    std::mutex _mutex;
    std::condition_variable_any _hasWork;
    TurnQueue<Work> _waiting;
    std::vector<std::jthread> _threads;  ///< the last: they end before what they use
};

}  // namespace backend
