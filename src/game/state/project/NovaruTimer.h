#pragma once
#include "engine/Engine.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// An alarm clock on the server's time: ticks once a second for all countdowns, and rings for those who asked.
class NovaruTimer : public engine::Component {
public:
    using Handler = engine::Callback<>;
    static inline engine::Ref<NovaruTimer> Instance;

    /// Rings once, at the first tick from that Unix time on. The "bugged" time is the one that counts from 1971.
    void Subscribe(std::int64_t timeToRing, const Handler& handler, bool timeToRingIsServerBuggedTime = false);
    /// At once.
    void Unsubscribe(std::int64_t timeToRing, const Handler& handler);
    /// From every time that it is registered for now; the removal happens in the next frame.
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
