#pragma once
#include <mutex>

#include "engine/Engine.h"

/// Runs queued callbacks from other threads: on the main thread, once a frame, in the order of queueing.
class CallbackProcessor : public engine::Component {
public:
    /// Queues a callback from any thread. A callback queued by another callback runs in the next frame.
    static void QueueCallback(std::function<void()> callback);

protected:
    void OnFrame() override;

private:
    static inline std::mutex _queueLock;
    static inline std::vector<std::function<void()>> _queuedCallbacks;
    std::deque<std::function<void()>> _executingCallbacks;  // the rest waits here after a callback has thrown
};
