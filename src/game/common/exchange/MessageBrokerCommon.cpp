/*
 * Routes messages by an index per type: NumberOf assigns it, TopicOf makes the topic for it on
 * first use, and Deliver passes the message to that topic's subscribers and then to observers. The
 * two groups may belong to different topics, since a network message reaches subscribers under its
 * dynamic type but observers under the type it was published as. The indices are shared by all
 * brokers, while each broker has its own topics.
 */
#include "game/common/exchange/MessageBrokerCommon.h"

#include "engine/text/Strings.h"

namespace Novaru::Exchange {
namespace {

// Entries are only appended, never moved, because NumberOf<Message> keeps its index for the rest
// of the run.
std::vector<const std::type_info*>& KnownTypes() {
    static std::vector<const std::type_info*> types;
    return types;
}

}  // namespace

struct MessageBrokerCommon::Subscriber {
    int number;
    engine::Listener listener;
    Call call;
};

/// The subscribers and observers of one message type.
struct MessageBrokerCommon::Topic {
    std::string name;
    bool isLogged = false;
    std::vector<Subscriber> subscribers{};  // in ascending order of their numbers
    // Null until ObserversOf is first called for this type; the streams of Receive share
    // ownership.
    std::shared_ptr<engine::Observers> observers{};

    /// Iterates by number instead of index, since a callback may add and remove subscribers.
    void CallSubscribers(const void* message) const {
        // With numbers 3, 5 and 8, the calls go 8, 5, 3. If 8 removes 5, the search below 8 finds
        // 3; a subscriber added meanwhile gets 9 and misses this message.
        for (int below = std::numeric_limits<int>::max();;) {
            auto behind = std::ranges::lower_bound(subscribers, below, {}, &Subscriber::number);
            if (behind == subscribers.begin()) return;
            // A copy, since the callback may change the vector and invalidate references into it.
            const Subscriber subscriber = *std::prev(behind);
            below = subscriber.number;
            try {
                subscriber.call(subscriber.listener, message);
            } catch (...) {
                engine::LogFailure("Exception in reaction on " + name);
            }
        }
    }
};

MessageBrokerCommon::MessageBrokerCommon(std::vector<std::string> debugMessages)
    : _debugMessages(std::move(debugMessages)) {}

MessageBrokerCommon::~MessageBrokerCommon() = default;

std::size_t MessageBrokerCommon::NumberOf(const std::type_info& type) {
    auto& types = KnownTypes();
    // Compares the type_info objects, not their addresses, which may differ for the same type.
    const auto number =
        std::size_t(std::ranges::find_if(types, [&](auto* known) { return *known == type; }) - types.begin());
    if (number == types.size()) types.push_back(&type);
    return number;
}

MessageBrokerCommon::Topic& MessageBrokerCommon::TopicOf(std::size_t type) {
    if (type >= _topics.size()) _topics.resize(type + 1);
    if (!_topics[type]) {
        const std::string name = engine::NameOf(*KnownTypes()[type]);
        _topics[type] = std::make_unique<Topic>(name, std::ranges::count(_debugMessages, name) > 0);
    }
    return *_topics[type];
}

std::shared_ptr<engine::Observers> MessageBrokerCommon::ObserversOf(std::size_t type) {
    auto& observers = TopicOf(type).observers;
    if (!observers) observers = std::make_shared<engine::Observers>();
    return observers;
}

MessageBrokerCommon::Handle MessageBrokerCommon::Subscribe(std::size_t type, std::string_view typeName,
                                                           const engine::Listener& listener, Call call) {
    auto& subscribers = TopicOf(type).subscribers;
    // Drops dead subscribers first, so that the check for duplicates sees only living ones.
    std::erase_if(subscribers, [](const Subscriber& each) { return !each.listener.IsAlive(); });
    auto hasSameTarget = [&](const Subscriber& each) { return each.listener.LifeTime() == listener.LifeTime(); };
    // Endless listeners would all match each other, so they are exempt. A duplicate is logged but
    // still added.
    if (listener.LifeTime() != engine::Life::Endless() && std::ranges::any_of(subscribers, hasSameTarget))
        engine::LogError("ATTENTION! Dublicate subscription {} to {}. May be it's incorrect behaviour?", typeName,
                         engine::Replace(listener.Path(), "::", "."));
    // Rising numbers keep the list sorted, which the binary search in CallSubscribers needs.
    subscribers.push_back({++_lastSubscriber, listener, call});
    return {this, type, _lastSubscriber};
}

void MessageBrokerCommon::UnSubscribe(std::size_t type, int number) {
    Topic& topic = TopicOf(type);
    const bool wasThere =
        std::erase_if(topic.subscribers, [&](const Subscriber& each) { return each.number == number; });
    if (wasThere && topic.isLogged) engine::LogInfo("Message {} UNSUBSCRIBE", topic.name);
}

void MessageBrokerCommon::Deliver(std::size_t subscribedType, const void* forSubscribers, std::size_t observedType,
                                  const void* forObservers) {
    // Stays valid if a callback makes new topics: `_topics` may reallocate, but it holds only
    // pointers to them.
    const Topic& topic = TopicOf(subscribedType);
    if (topic.isLogged) engine::LogInfo("Message {} send!", topic.name);
    topic.CallSubscribers(forSubscribers);
    if (const auto& observers = TopicOf(observedType).observers) observers->Tell(forObservers);
}

}  // namespace Novaru::Exchange
