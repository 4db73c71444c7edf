#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

/// The handle of a subscription to an event or a stream. It may be dropped: a subscription also ends when the object
/// that listens is destroyed. What has ended is not called any more, not even by a call that is under way.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(const Life& listener) : _listener(std::make_shared<Life>(listener)) {}
    bool IsActive() const { return _listener && _listener->Holds(); }
    void End() const {
        if (_listener) *_listener = {};
    }

private:
    std::shared_ptr<Life> _listener;
};

/// Subscriptions that end together: when it is cleared or destroyed.
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    ~Subscriptions() { Clear(); }
    void Add(Subscription subscription) { _all.push_back(std::move(subscription)); }
    void Clear() {
        for (const Subscription& subscription : std::exchange(_all, {})) subscription.End();
    }

private:
    std::vector<Subscription> _all;
};

}  // namespace engine
