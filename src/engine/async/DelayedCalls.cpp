/*
 * Keeps delayed calls sorted by game time, and makes those that are due when the frame loop calls
 * Run. An index by target points at the entries inside the maps, so stopping a call needs no
 * search through all of them. These pointers stay valid because merge, extract and insert pass on
 * whole map nodes.
 */
#include "engine/async/DelayedCalls.h"

#include "engine/async/FrameLoop.h"

namespace engine {

void CallLater(const Callback<>& callback, double seconds) { CallRepeatedly(callback, seconds, 0); }

void CallRepeatedly(const Callback<>& callback, double first, double period) {
    FrameLoop::Current().Calls().Add(callback, Time().scaled + std::max(0., first), period);
}

void StopCalling(const Callback<>& callback) { FrameLoop::Current().Calls().Remove(callback); }

bool IsCalling(const Callback<>& callback) { return FrameLoop::Current().Calls().Has(callback); }

void DelayedCalls::Add(const Callback<>& callback, double due, double period) {
    _byTarget.emplace(callback.Target(), &_newCalls.insert({due, {callback, period}})->second);
}

void DelayedCalls::Remove(const Callback<>& callback) {
    for (auto [each, end] = _byTarget.equal_range(callback.Target()); each != end;) {
        bool isMeant = each->second->callback == callback;
        // The entry stays in its map until it is due, with nothing left to call.
        if (isMeant) each->second->callback = {};
        each = isMeant ? _byTarget.erase(each) : std::next(each);
    }
}

bool DelayedCalls::Has(const Callback<>& callback) const {
    auto [first, end] = _byTarget.equal_range(callback.Target());
    return std::any_of(first, end, [&](auto& each) { return each.second->callback == callback; });
}

void DelayedCalls::Run(double now) {
    _calls.merge(_newCalls);
    while (!_calls.empty() && _calls.begin()->first <= now) {
        auto call = _calls.extract(_calls.begin());
        auto [callback, period] = call.mapped();
        // Settled before the call, so that a callback can stop its own repetition. With a period
        // of 0.1, a call due at 1.0 is made three times if now is 1.25: for 1.0, 1.1 and 1.2.
        if (period > 0 && callback.IsAlive()) {
            call.key() += period;
            _calls.insert(std::move(call));
        } else {
            Forget(call.mapped());
        }
        callback();
    }
}

void DelayedCalls::Forget(const Call& call) {
    auto [first, end] = _byTarget.equal_range(call.callback.Target());
    auto found = std::find_if(first, end, [&](auto& each) { return each.second == &call; });
    if (found != end) _byTarget.erase(found);
}

}  // namespace engine
