#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace backend {

/// A fixed number of threads that work for many senders, one after the other in turn: who sends much delays himself.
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
    Work TakeNext();

    std::mutex _mutex;
    std::condition_variable_any _hasWork;
    std::map<std::string, std::deque<Work>> _waiting;  ///< by sender, who leaves it with his last work
    std::string _lastSender;
    std::vector<std::jthread> _threads;  ///< the last: they end before what they use
};

}  // namespace backend
