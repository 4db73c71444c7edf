#pragma once
#include <deque>
#include <map>
#include <string>

namespace backend {

/// What waits for many senders. They are served in turn, so who sends much delays only himself.
template <class T> class TurnQueue {
public:
    bool IsEmpty() const { return _waiting.empty(); }
    /// The items of one sender keep their order.
    void Add(const std::string& sender, T item) { _waiting[sender].push_back(std::move(item)); }
    T TakeNext() {
        auto next = _waiting.upper_bound(_lastSender);
        if (next == _waiting.end()) next = _waiting.begin();
        _lastSender = next->first;
        T item = std::move(next->second.front());
        next->second.pop_front();
        if (next->second.empty()) _waiting.erase(next);
        return item;
    }

private:
    std::map<std::string, std::deque<T>> _waiting;  ///< by sender, whose last item takes him out
    std::string _lastSender;
};

}  // namespace backend
