#pragma once
#include <functional>
#include <memory>
#include <variant>

#include "engine/async/FrameLoop.h"

namespace engine {

/// Runs an action among the next frame's waits.
void InNextFrame(std::function<void()> action);

/// Values that come over time: `Interval(1).Subscribe(engine::On<&Timer::Tick>(this));`.
/// They are delivered inside the call that publishes them. An observer's failure is logged, and the others are called
/// all the same.
template <class T> class Stream {
public:
    using Sink = std::function<void(const T&)>;
    /// Feeds the sink while the subscription is active.
    using Source = std::function<void(const Subscription&, Sink)>;
    explicit Stream(Source source) : _source(std::move(source)) {}

    Subscription Subscribe(const Callback<const T&>& observer) const {
        Subscription subscription(observer.LifeTime());
        _source(subscription, observer);
        return subscription;
    }

    Stream Where(std::function<bool(const T&)> isWanted) const {
        return Stream([source = _source, isWanted](const Subscription& subscription, const Sink& next) {
            source(subscription, [isWanted, next](const T& value) {
                if (isWanted(value)) next(value);
            });
        });
    }
    Stream DelayedOneFrame() const {
        return Stream([source = _source](const Subscription& subscription, const Sink& next) {
            source(subscription, [subscription, next](const T& value) {
                InNextFrame([subscription, next, value] {
                    if (subscription.IsActive()) next(value);
                });
            });
        });
    }

private:
    Source _source;
};

/// The observers of one subject, whatever the type of its values.
class Observers {
public:
    using Sink = std::function<void(const void* value)>;
    void Add(const Subscription& subscription, Sink sink);
    void Tell(const void* value);

private:
    struct Observer {
        Subscription subscription;
        Sink sink;
    };
    using List = std::vector<std::shared_ptr<Observer>>;
    std::shared_ptr<List> _list = std::make_shared<List>();  // replaced, not changed, while it is iterated
};

/// A stream that its owner publishes into.
template <class T = std::monostate> class Subject : public Stream<T> {
public:
    Subject() : Subject(std::make_shared<Observers>()) {}
    void Publish(const T& value = {}) const { _observers->Tell(&value); }

private:
    explicit Subject(std::shared_ptr<Observers> observers)
        : Stream<T>([observers](const Subscription& subscription, typename Stream<T>::Sink next) {
              observers->Add(subscription,
                             [next = std::move(next)](const void* value) { next(*static_cast<const T*>(value)); });
          }),
          _observers(observers) {}
    std::shared_ptr<Observers> _observers;
};

/// An observable value: a subscriber gets the present value at once, and then each new one that differs.
template <class T> class Property : public Stream<T> {
public:
    explicit Property(T value = {}) : Property(std::make_shared<State>(std::move(value))) {}
    Property(const Property&) = delete;
    const T& Value() const { return _state->value; }
    void Set(T value) {
        if (std::exchange(_state->value, value) != value) _state->observers.Tell(&value);
    }

private:
    struct State {
        T value;
        Observers observers = {};
    };
    explicit Property(std::shared_ptr<State> state)
        : Stream<T>([state](const Subscription& subscription, typename Stream<T>::Sink next) {
              state->observers.Add(subscription, [next](const void* value) { next(*static_cast<const T*>(value)); });
              if (subscription.IsActive()) next(T(state->value));
          }),
          _state(state) {}
    std::shared_ptr<State> _state;
};

/// These count their ticks from 0, in game time. An interval first ticks one period after the subscription.
Stream<std::int64_t> EveryFrame();
Stream<std::int64_t> Interval(double seconds);

}  // namespace engine
