/*
 * Delivers events to subscribed handlers, and carries them between clients. Local events and
 * accepted network events both end in Dispatch, which calls the handlers by priority, from 0 up,
 * until one cancels. The subscriptions lie outside the component, so subscribing and local sending
 * work without an instance, while Raise and receiving need one. Handlers may subscribe,
 * unsubscribe and send further events while they run, and much of the code here keeps the lists
 * and the sender right through that.
 */
#include "game/features/events/Dispatcher.h"

#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/events/EventSenders.h"
#include "game/features/events/PhotonEventAdapter.h"
#include "realtime/Client.h"

COMPONENT(Dispatcher, _eventsToLog, _showEventSent);

namespace {
using HandlerList = std::vector<Dispatcher::EventSubscribeHandler>;

struct Bus {
    // References to the entries of this map stay valid when a handler subscribes to a new event
    // and the map grows.
    std::unordered_map<EventId, std::array<HandlerList, Dispatcher::PRIORITY_COUNT>> handlers;
    int depth = 0;  // how many dispatches are running
    // Empty while a local event runs.
    std::optional<int> sender;
};
engine::PerRun<Bus> bus;

bool IsAlive(const Dispatcher::EventSubscribeHandler& handler) { return handler.listener.IsAlive(); }

/// False if the handler failed.
bool Call(Dispatcher::EventSubscribeHandler handler, EventId id, const EventInfo* payload) {
    // The handler is a copy, as it may remove its own entry from the list while it runs. A failure
    // is logged and goes no further, so the remaining handlers still get the event.
    try {
        handler.call(handler.listener, id, payload);
        return true;
    } catch (const std::exception& failure) {
        DT::LogError("Dispatcher event exception ({0}).\n{1}\n{2} ", id, failure.what(), handler.listener.Path());
        return false;
    }
}

/// Walks the live list, which its handlers may change. False if one of them cancelled the event.
bool CallAll(const HandlerList& list, EventId id, const EventInfo* payload) {
    auto length = std::ssize(list);
    // The size is read anew each turn, so a handler added to this list during the walk is called
    // as well.
    for (std::ptrdiff_t position = 0; position < std::ssize(list); ++position) {
        if (!IsAlive(list[position])) continue;
        if (Call(list[position], id, payload) && std::ssize(list) < length) {
            // Steps back by the number of removed entries. If the second of three handlers removes
            // itself, position 1 becomes 0, and the loop goes on at 1, where the third now is. The
            // limit of -1 lets the loop continue at 0.
            position = std::max<std::ptrdiff_t>(position - (length - std::ssize(list)), -1);
            length = std::ssize(list);
        }
        // Also checked after a handler that failed, since it may have cancelled the event first.
        if (payload && payload->Cancelled()) return false;
    }
    return true;
}

std::string Describe(const EventInfo* payload) { return payload ? payload->ToString() : ""; }
}  // namespace

void Dispatcher::OnWake() {
    _instance = this;
    _showEventSent = _showEventSent && Novaru::Core::Analysis::Log::IsDebugEnabled();
    _client->onEvent.Add(engine::On<&Dispatcher::OnPhotonEvent>(this));
}

void Dispatcher::Add(EventId id, EventSubscribeHandler handler, int priority) {
    if (priority < 0 || priority >= PRIORITY_COUNT)
        return DT::LogError("Dispatcher: incorrect subscribe priority ({0}!", priority);
    HandlerList& list = bus->handlers[id][priority];
    // Only between dispatches, since erasing would shift the entries under a running walk.
    if (bus->depth == 0) std::erase_if(list, std::not_fn(IsAlive));
    list.push_back(std::move(handler));
}

void Dispatcher::Remove(EventId id, const engine::Listener& listener) {
    const auto lists = bus->handlers.find(id);
    if (lists == bus->handlers.end()) return;
    for (HandlerList& list : lists->second) {
        // Takes out at most one entry from each priority, so a listener added twice at the same
        // priority must be removed twice.
        const auto found = std::ranges::find(list, listener, &EventSubscribeHandler::listener);
        if (found != list.end()) list.erase(found);
    }
}

std::size_t Dispatcher::SubscriptionCount() {
    std::size_t count = 0;
    for (const HandlerList& list : bus->handlers | std::views::values | std::views::join)
        count += std::ranges::count_if(list, IsAlive);
    return count;
}

std::optional<int> Dispatcher::RemoteSender() { return bus->sender; }

void Dispatcher::CallWithEvent(const engine::Listener& to, EventId id, const EventInfo* payload) {
    to.CallUnguarded<EventId, const EventInfo*>(auto(id), auto(payload));
}

void Dispatcher::SendLocalEvent(EventId id, const EventInfo* payload) { Dispatch(id, payload, std::nullopt); }

void Dispatcher::Dispatch(EventId id, const EventInfo* payload, std::optional<int> sender) {
    if (IsLogged(id))
        DT::Log("<color=green>Sending Event ({0}). EventInfo = {1} at {2}</color>", id, Describe(payload),
                engine::Time().scaled);
    const auto found = bus->handlers.find(id);
    if (found == bus->handlers.end()) return;

    // Restores the sender and the depth on every way out. If an event from player 3 makes a
    // handler send a local one, RemoteSender is empty during the inner event and 3 again after it.
    struct Running {
        ~Running() {
            --bus->depth;
            bus->sender = outerSender;
        }
        std::optional<int> outerSender;
    } const running{std::exchange(bus->sender, sender)};
    ++bus->depth;
    for (const HandlerList& list : found->second)
        if (!CallAll(list, id, payload)) return;
}

Dispatcher::Route Dispatcher::RouteOf(EventTargetType target, int specificId) {
    // The first value means handling here, the second sending. An event for one client takes just
    // one of the two ways.
    const auto eitherWay = [](bool isForMe) { return Route{isForMe, !isForMe}; };
    switch (target) {
        case EventTargetType::Local: return {true, false};
        case EventTargetType::ToAll: return {true, true};
        case EventTargetType::ToOthers: return {false, true};
        case EventTargetType::ToSpecific:
            return eitherWay(_instance && specificId == _instance->_client->LocalPlayer().ActorNumber());
        case EventTargetType::ToMaster: return eitherWay(_instance && _instance->_client->IsMasterClient());
        default: return {false, false};
    }
}

void Dispatcher::Raise(EventId id, std::shared_ptr<EventInfo> payload, EventTargetType target, int specificId) {
    if (!_instance) return;
    realtime::RaiseEventOptions options;
    if (target == EventTargetType::ToMaster) options.receivers = realtime::Receivers::MasterClient;
    if (target == EventTargetType::ToSpecific) options.targetActors = {specificId};
    _instance->_client->RaiseEvent(DISPATCHER_EVENT_CODE, realtime::Custom{PhotonEventAdapter{id, payload}}, options);

    if (!IsLogged(id) || target == EventTargetType::ToMaster) return;
    DT::Log(target == EventTargetType::ToSpecific
                ? "<color=green>Sending Event TO CLIENT#{3}: ({0}). EventInfo = {1} at {2}</color>"
                : "<color=green>Sending Event TO OTHER CLIENTS: ({0}). EventInfo = {1}</color>",
            int(id), payload->ToString(), engine::Time().scaled, specificId);
}

bool Dispatcher::IsLogged(EventId id) {
    return _instance && _instance->_showEventSent && std::ranges::count(_instance->_eventsToLog, id) > 0;
}

void Dispatcher::OnPhotonEvent(const realtime::EventData& event) {
    if (event.code != DISPATCHER_EVENT_CODE) return;
    const auto* adapter = event.CustomData().As<PhotonEventAdapter>();
    const auto room = _client->CurrentRoom();
    // The room is needed below to tell whether the sender is its master.
    if (!adapter || !adapter->eventInfo || !room) return;

    const EventId id = adapter->eventId;
    // Decided before any handler runs, from the sender's number and whether that is the room's
    // current master.
    if (!MayPeerSend(id, *adapter->eventInfo, {event.sender, event.sender == room->MasterClientId()})) {
        // Warns once for each event id. The size limit keeps the set bounded even if ids arrive
        // that are no EventId.
        if (_refusedEvents.size() < engine::ValuesOf<EventId>().size() && _refusedEvents.insert(id).second)
            engine::LogWarning("Dispatcher: player {} may not send the event {}", event.sender, int(id));
        return;
    }
    if (IsLogged(id)) engine::LogInfo("FROM NETWORK:");
    Dispatch(id, adapter->eventInfo.get(), event.sender);
}
