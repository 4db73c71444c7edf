#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/IMessageNetwork.h"

namespace Novaru::Exchange {

/// Carries messages between features that do not depend on each other. Main thread only. `Publish` calls the direct
/// subscribers, newest first, then the observers; if one throws, the others are still called.
class MessageBrokerCommon : public engine::Service {
public:
    /// Ends a direct subscription. Without it, the subscription ends when the callback's target is destroyed.
    class Handle {
    public:
        Handle() = default;
        void Dispose() const {
            if (_broker) _broker->UnSubscribe(_type, _number);
        }

    private:
        friend MessageBrokerCommon;
        Handle(MessageBrokerCommon* broker, std::size_t type, int number)
            : _broker(broker), _type(type), _number(number) {}
        engine::Ref<MessageBrokerCommon> _broker;
        std::size_t _type = 0;
        int _number = 0;
    };

    /// The traffic of the messages with these short names is logged.
    explicit MessageBrokerCommon(std::vector<std::string> debugMessages = {});
    ~MessageBrokerCommon() override;

    /// `_broker->Publish(UnitBoughtMessage{unitId});`
    template <class Message> void Publish(const Message& message = {}) {
        if constexpr (std::is_polymorphic_v<Message>) {
            if (dynamic_cast<const GameSession::Network::Abstractions::IMessageNetwork*>(&message))
                return Deliver(NumberOf(typeid(message)), dynamic_cast<const void*>(&message), NumberOf<Message>(),
                               &message);
        }
        Deliver(NumberOf<Message>(), &message, NumberOf<Message>(), &message);
    }

    /// `_broker->Receive<UnitBoughtMessage>().Subscribe(engine::On<&Tutorial::OnUnitBought>(this));`
    template <class Message> engine::Stream<Message> Receive() {
        return engine::Stream<Message>([observers = ObserversOf(NumberOf<Message>())](auto& subscription, auto next) {
            observers->Add(subscription, [next](const void* message) { next(*static_cast<const Message*>(message)); });
        });
    }

    /// Adds a direct subscriber, which gets a message before all observers.
    template <class Message> Handle Subscribe(const engine::Callback<const Message&>& callback) {
        auto call = [](const engine::Listener& listener, const void* message) {
            listener.CallUnguarded<const Message&>(*static_cast<const Message*>(message));
        };
        return Subscribe(NumberOf<Message>(), engine::FullNameOfType<Message>(), callback, call);
    }

private:
    using Call = void (*)(const engine::Listener& listener, const void* message);
    struct Subscriber;
    struct Topic;

    /// Gives each message type an index on first use, so that publishing needs no lookup.
    static std::size_t NumberOf(const std::type_info& type);
    template <class Message> static std::size_t NumberOf() {
        static const std::size_t NUMBER = NumberOf(typeid(Message));
        return NUMBER;
    }
    Topic& TopicOf(std::size_t type);
    std::shared_ptr<engine::Observers> ObserversOf(std::size_t type);
    Handle Subscribe(std::size_t type, std::string_view typeName, const engine::Listener& listener, Call call);
    void UnSubscribe(std::size_t type, int number);
    void Deliver(std::size_t subscribedType, const void* forSubscribers, std::size_t observedType,
                 const void* forObservers);

    std::vector<std::string> _debugMessages;
    std::vector<std::unique_ptr<Topic>> _topics;
    int _lastSubscriber = 0;
};

}  // namespace Novaru::Exchange
