#pragma once
#include "engine/Engine.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// A timer on the server's clock: it ticks once a second for countdowns, and calls subscribers at their set times.
class NovaruTimer : public engine::Component {
public:
    using Handler = engine::Callback<>;
    static inline engine::Ref<NovaruTimer> Instance;

    /// Calls the handler once, at the first tick from that Unix time on. A "bugged" time counts from 1971.
    void Subscribe(std::int64_t timeToRing, const Handler& handler, bool timeToRingIsServerBuggedTime = false);
    /// Removes the handler from that time immediately.
    void Unsubscribe(std::int64_t timeToRing, const Handler& handler);
    /// Removes the handler from all the times it is registered for now; the removal happens in the next frame.
    void Unsubscribe(const Handler& handler);

    bool ShowLogs() const { return _showLogs; }

protected:
    void OnInjected() override { CheckInstance(); }
    void OnWake() override;

private:
    struct Registration {
        Handler handler;
        bool isLeaving = false;
    };

    void CheckInstance();
    void OnTimerTick();
    void InvokeDelegates(std::int64_t time);
    engine::Flow RemoveLeavingNextFrame();
    void Remove(std::int64_t time, const std::function<bool(const Registration&)>& isMeant);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    bool _showLogs = false;
    std::map<std::int64_t, std::vector<Registration>> _handlersByTime;
    std::int64_t _lastTime = -1;
};
