/*
 * Moves callbacks from a locked queue to one that OnFrame drains, so none runs under the lock.
 */
#include "game/common/async/CallbackProcessor.h"

COMPONENT(CallbackProcessor);

void CallbackProcessor::QueueCallback(std::function<void()> callback) {
    std::lock_guard lock(_queueLock);
    _queuedCallbacks.push_back(std::move(callback));
}

void CallbackProcessor::OnFrame() {
    {
        std::lock_guard lock(_queueLock);
        std::ranges::move(_queuedCallbacks, std::back_inserter(_executingCallbacks));
        _queuedCallbacks.clear();
    }
    while (!_executingCallbacks.empty()) {
        auto callback = std::move(_executingCallbacks.front());
        // Removed before the call, so a callback that throws is not run again.
        _executingCallbacks.pop_front();
        callback();
    }
}
