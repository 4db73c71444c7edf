#pragma once

#include "engine/Engine.h"
#include "game/features/events/EventId.h"
#include "game/features/events/EventPayloads.h"

namespace realtime {
class Client;
struct EventData;
}  // namespace realtime

/// The battle's event bus: delivers an event to the local handlers, to other players of the room, or to both.
/// Its component lives for the run and links it to the realtime client.
class Dispatcher : public engine::Component {
public:
    enum class EventTargetType { ToNoone, Local, ToAll, ToOthers, ToSpecific, ToMaster };

    static constexpr int PRIORITY_COUNT = 5;
    static constexpr int NORMAL_PRIORITY = 3;
    static constexpr std::uint8_t DISPATCHER_EVENT_CODE = 1;

    /// `Subscribe(EventId::TeamWin, engine::On<&Banner::OnTeamWin>(this))`. Priority 0 is called first. The method
    /// takes nothing, its payload (`const EventInfo_I&`), or `(EventId, const EventInfo*)`. The subscription ends with
    /// its object.
    template <auto Method, class T>
    static void Subscribe(EventId id, engine::Bound<Method, T> handler, int priority = NORMAL_PRIORITY) {
        Add(id, MakeHandler(handler), priority);
    }
    template <auto Method, class T> static void Unsubscribe(EventId id, engine::Bound<Method, T> handler) {
        Remove(id, MakeHandler(handler).listener);
    }

    /// Sends a local event that carries no data.
    static void Send(EventId id) { Send(id, EventInfo_SimpleEvent()); }
    /// Local handlers run inside the call. `specificId` is the actor number for ToSpecific.
    template <std::derived_from<EventInfo> Payload> static void Send(EventId id, const Payload& payload,
                                                                     EventTargetType target = EventTargetType::Local,
                                                                     int specificId = 0) {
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
            using Payload = std::remove_cvref_t<std::tuple_element_t<0, typename Traits::Values>>;
            return {engine::Callback<const Payload&>(handler), CallWithPayload<Payload>};
        } else {
            return {engine::Callback<EventId, const EventInfo*>(handler), CallWithEvent};
        }
    }
    template <class Payload> static void CallWithPayload(const engine::Listener& to, EventId, const EventInfo* info) {
        const auto* payload = dynamic_cast<const Payload*>(info);
        if (!payload) engine::ThrowMissing(engine::NameOfType<Payload>());
        to.CallUnguarded<const Payload&>(*payload);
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
