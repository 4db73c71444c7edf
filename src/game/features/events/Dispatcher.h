#pragma once

#include "engine/Engine.h"
#include "game/features/events/BattleEvents.h"

namespace realtime {
class Client;
struct EventData;
}  // namespace realtime

/// The battle's event bus: delivers an event to the local handlers, to other players of the room, or to both.
/// Its component lives for the run and links it to the realtime client.
class Dispatcher : public engine::Component {
public:
    /// The type of the ids that a handler can subscribe to.
    template <auto Method, class Values = engine::MethodTraits<decltype(Method)>::Values> struct HeardBy {
        using Id = EventId;
    };
    template <auto Method, class Argument> struct HeardBy<Method, std::tuple<Argument>> {
        using Id = EventOf<Argument>;
    };

    enum class EventTargetType { ToNoone, Local, ToAll, ToOthers, ToSpecific, ToMaster };

    static constexpr int PRIORITY_COUNT = 5;
    static constexpr int NORMAL_PRIORITY = 3;
    static constexpr std::uint8_t DISPATCHER_EVENT_CODE = 1;

    /// `Subscribe(EventId::TeamWin, engine::On<&Banner::OnTeamWin>(this))`. Priority 0 is called first. The method
    /// takes nothing, the event's record or only value (see BattleEvents.h), or `(EventId, const EventInfo*)`. The
    /// subscription ends with its object.
    template <auto Method, class T>
    static void Subscribe(HeardBy<Method>::Id id, engine::Bound<Method, T> handler, int priority = NORMAL_PRIORITY) {
        Add(id, MakeHandler(handler), priority);
    }
    /// `Subscribe({EventId::BattleEnd, EventId::SquadBattleEnd}, engine::On<&Banner::Hide>(this))`
    template <auto Method, class T> static void Subscribe(std::initializer_list<typename HeardBy<Method>::Id> ids,
                                                          engine::Bound<Method, T> handler,
                                                          int priority = NORMAL_PRIORITY) {
        for (const EventId id : ids) Add(id, MakeHandler(handler), priority);
    }
    template <auto Method, class T> static void Unsubscribe(EventId id, engine::Bound<Method, T> handler) {
        Remove(id, MakeHandler(handler).listener);
    }

    /// Sends a local event that carries no data.
    static void Send(EventId id) {
        const EventInfo_SimpleEvent nothing;
        SendLocalEvent(id, &nothing);
    }
    /// Local handlers run inside the call. `specificId` is the actor number for ToSpecific.
    template <std::derived_from<EventInfo> Payload>
    static void Send(std::type_identity_t<EventOf<Payload>> id, const Payload& payload,
                     EventTargetType target = EventTargetType::Local, int specificId = 0) {
        const Route route = RouteOf(target, specificId);
        if (route.isLocal) SendLocalEvent(id, &payload);
        if (route.isRemote) Raise(id, std::make_shared<Payload>(payload), target, specificId);
    }
    /// The payload may be null. A handler that subscribes meanwhile is still called in this dispatch.
    static void SendLocalEvent(EventId id, const EventInfo* payload);

    /// Inside a handler: the actor number of the peer who sent the event; empty if this client sent it.
    static std::optional<int> RemoteSender();
    /// The number of living subscriptions, which must not grow from battle to battle.
    static std::size_t SubscriptionCount();

    /// A subscribed method, and the function that hands it its arguments.
    struct EventSubscribeHandler {
        engine::Listener listener;
        void (*call)(const engine::Listener& listener, EventId id, const EventInfo* payload);
    };

protected:
    void OnWake() override;

private:
    struct Route {
        bool isLocal, isRemote;
    };

    template <auto Method, class T> static EventSubscribeHandler MakeHandler(engine::Bound<Method, T> handler) {
        using Traits = engine::MethodTraits<decltype(Method)>;
        if constexpr (Traits::COUNT == 1) {
            using Argument = std::tuple_element_t<0, typename Traits::Values>;
            return {engine::Callback<const Argument&>(handler), CallWithValues<Argument>};
        } else {
            return {engine::Callback<EventId, const EventInfo*>(handler), CallWithEvent};
        }
    }
    template <class T> static void CallWithValues(const engine::Listener& to, EventId, const EventInfo* info) {
        using Payload = PayloadBehind<T>::Type;
        const auto* payload = dynamic_cast<const Payload*>(info);
        if (!payload) engine::ThrowMissing(engine::NameOfType<Payload>());
        if constexpr (std::constructible_from<const T&, const Payload&>) to.CallUnguarded<const T&>(*payload);
        else std::apply([&](const auto&... value) { to.CallUnguarded<const T&>(T{value...}); }, payload->Values());
    }
    static void CallWithEvent(const engine::Listener& to, EventId id, const EventInfo* payload);

    static void Add(EventId id, EventSubscribeHandler handler, int priority);
    static void Remove(EventId id, const engine::Listener& listener);
    static Route RouteOf(EventTargetType target, int specificId);
    static void Dispatch(EventId id, const EventInfo* payload, std::optional<int> sender);
    static void Raise(EventId id, std::shared_ptr<EventInfo> payload, EventTargetType target, int specificId);
    static bool IsLogged(EventId id);
    void OnPhotonEvent(const realtime::EventData& event);

    static inline engine::Ref<Dispatcher> _instance;
    engine::Inject<realtime::Client> _client;
    std::vector<EventId> _eventsToLog;
    bool _showEventSent = false;
    std::set<EventId> _refusedEvents;  // each is logged once
};
