/*
 * Runs the timed streams and passes a subject's values to its observers. Each subscription to an
 * interval starts a coroutine of its own, which calls the sink until the subscription ends. A
 * running Tell holds a share of the observer list, which is how Add notices it.
 */
#include "engine/async/Stream.h"

#include "engine/async/Waits.h"

namespace engine {

namespace {
using Ticks = Stream<std::int64_t>;

/// A tick that comes late does not make the later ones late, and a long frame brings only one.
Flow Tick(Subscription subscription, Ticks::Sink next, double period) {
    double due = Time().scaled;
    for (std::int64_t tick = 0;; ++tick) {
        // With a period of 1, a tick due at 1 that runs at 1.02 is followed by one due at 2. If it
        // runs at 3.5, the next is due at 3.5.
        due = std::max(due + period, Time().scaled);
        co_await Seconds(due - Time().scaled);
        if (!subscription.IsActive()) break;
        try {
            next(tick);
        } catch (...) {
            LogFailure("Stream");
        }
    }
}

Flow RunInNextFrame(std::function<void()> action) {
    co_await NextFrame();
    action();
}
}  // namespace

void InNextFrame(std::function<void()> action) { RunInNextFrame(std::move(action)); }

void Observers::Add(const Subscription& subscription, Sink sink) {
    // A second owner is a Tell further up the stack, whose iterators a change would invalidate.
    if (_list.use_count() > 1) _list = std::make_shared<List>(*_list);
    if (_list->size() == _list->capacity())
        std::erase_if(*_list, [](auto& observer) { return !observer->subscription.IsActive(); });
    _list->push_back(std::make_shared<Observer>(subscription, std::move(sink)));
}

void Observers::Tell(const void* value) {
    for (auto list = _list; const auto& observer : *list) try {
            if (observer->subscription.IsActive()) observer->sink(value);
        } catch (...) {
            LogFailure("Stream");
        }
}

Ticks EveryFrame() { return Interval(0); }
Ticks Interval(double seconds) {
    return Ticks([=](const Subscription& subscription, Ticks::Sink next) { Tick(subscription, next, seconds); });
}

}  // namespace engine
