#include "realtime/rooms/MatchObjects.h"

namespace realtime {
namespace {

constexpr int THE_SERVER = 0;

SharedBytes EventWith(std::uint8_t code, int sender, Value content) {
    EventData event{code, sender};
    event.parameters.Set(parameter::DATA, std::move(content));
    return Share(event);
}

}  // namespace

void MatchObjects::Handle(const Member& sender, std::uint8_t code, const Value& content, const Parameters& request) {
    switch (code) {
        case event::CREATE_OBJECT: return Create(sender, content);
        case event::HAND_OVER: return Transfer(sender, content);
        case event::REMOTE_CALL: return Call(sender, content, request);
        case event::STREAMS: return Stream(sender, content);
        case event::DESTROY_OBJECT:
            if (const auto* viewId = content.As<int>(); viewId && MayCommand(sender, WithView(*viewId)))
                Destroy(WithView(*viewId), sender.actor);
            return;
        default: return;
    }
}

void MatchObjects::Replay(const Member& newcomer) {
    std::map<std::uint64_t, Object*> inOrder;
    for (auto& [id, object] : _objects) inOrder[object.number] = &object;
    for (const auto& [number, object] : inOrder) {
        NameOwnerInCreation(*object);
        _members.Send(newcomer, object->creation);
        for (const SharedBytes& call : object->calls) _members.Send(newcomer, call);
    }
}

void MatchObjects::ReleaseAllOf(int actor) {
    for (auto next = _objects.begin(); next != _objects.end();) {
        const auto object = next++;
        if (object->second.owner != actor) continue;
        if (object->second.isRoomObject) SetOwner(object, NO_OWNER);
        else Destroy(object, THE_SERVER);
    }
}

void MatchObjects::Create(const Member& sender, const Value& content) {
    const auto creation = ObjectCreation::Read(content);
    if (!creation || creation->instantiationId / VIEW_IDS_PER_ACTOR != sender.actor) return;
    const int id = creation->instantiationId;
    const auto firstAbove = _objects.lower_bound(id);
    const bool overlaps = firstAbove != _objects.end() && firstAbove->first < id + creation->viewCount;
    if (overlaps || WithView(id) != _objects.end()) return;

    const SharedBytes bytes = EventWith(event::CREATE_OBJECT, sender.actor, content);
    // The sender has made his copy already: it must not live on for him alone.
    if (!MayCreate(sender, *creation, bytes->size()))
        return _members.Send(sender, EventWith(event::DESTROY_OBJECT, THE_SERVER, id));

    _objects[id] = {++_lastNumber, creation->viewCount, creation->owner, creation->isRoomObject,
                    bytes,         creation->owner};
    _bufferedBytes += bytes->size();
    _members.Broadcast(bytes, sender.actor);
}

bool MatchObjects::MayCreate(const Member& sender, const ObjectCreation& creation, std::size_t bytes) {
    const bool isEntitled = creation.isRoomObject ? sender.actor == _members.master && creation.owner == NO_OWNER
                                                  : creation.owner == sender.actor;
    const std::size_t ownBytes = creation.isRoomObject ? 0 : BytesOf(sender.actor);
    return isEntitled && _objects.size() < _limits.objects && bytes <= _limits.eventBytes &&
           _bufferedBytes + bytes <= _limits.bufferedBytes && ownBytes + bytes <= _limits.bufferedBytesOfAPlayer;
}

std::size_t MatchObjects::BytesOf(int creator) const {
    std::size_t bytes = 0;
    for (auto next = _objects.lower_bound(creator * VIEW_IDS_PER_ACTOR);
         next != _objects.end() && next->first / VIEW_IDS_PER_ACTOR == creator; ++next) {
        const Object& object = next->second;
        if (object.isRoomObject) continue;
        bytes += object.creation->size();
        for (const SharedBytes& call : object.calls) bytes += call->size();
    }
    return bytes;
}

void MatchObjects::Destroy(Objects::iterator object, int sender) {
    _members.Broadcast(EventWith(event::DESTROY_OBJECT, sender, object->first), sender);
    _bufferedBytes -= object->second.creation->size();
    for (const SharedBytes& call : object->second.calls) _bufferedBytes -= call->size();
    _objects.erase(object);
}

void MatchObjects::Transfer(const Member& sender, const Value& content) {
    const auto handOver = HandOver::Read(content);
    const auto object = handOver ? WithView(handOver->viewId) : _objects.end();
    if (object == _objects.end()) return;

    const bool canOwn = handOver->owner == NO_OWNER || _members.WithActor(handOver->owner);
    // A player's own stays his, and goes with him: else he could fill the room by making more at each visit.
    if (object->second.isRoomObject && canOwn && MayCommand(sender, object)) return SetOwner(object, handOver->owner);
    // The sender has changed his copy already, and is told how things stand.
    const HandOver standing{object->first, object->second.owner};
    _members.Send(sender, EventWith(event::HAND_OVER, THE_SERVER, standing.ToValue()));
}

/// Everybody is told, the sender too: of two hand-overs at once, all end with the later one.
void MatchObjects::SetOwner(Objects::iterator object, int owner) {
    object->second.owner = owner;
    _members.Broadcast(EventWith(event::HAND_OVER, THE_SERVER, HandOver{object->first, owner}.ToValue()));
}

/// Done only for a newcomer: a creation can be large, and hand-overs can be many.
void MatchObjects::NameOwnerInCreation(Object& object) {
    if (object.ownerInCreation == object.owner) return;
    const auto stored = std::get<EventData>(DeserializeMessage(*object.creation));
    ObjectCreation creation = ObjectCreation::Read(stored.CustomData()).value();
    creation.owner = object.ownerInCreation = object.owner;
    object.creation = EventWith(event::CREATE_OBJECT, stored.sender, creation.ToValue());
}

/// Only the clients know which calls are open to all, so the server says whether the caller was owner or master.
void MatchObjects::Call(const Member& sender, const Value& content, const Parameters& request) {
    const auto call = RemoteCall::Read(content);
    const auto object = call ? WithView(call->viewId) : _objects.end();
    if (object == _objects.end()) return;

    const bool isAuthorized = MayCommand(sender, object);
    const Parameters parameters{{parameter::DATA, content}, {parameter::IS_AUTHORIZED, isAuthorized}};
    const SharedBytes bytes = Share(EventData{event::REMOTE_CALL, sender.actor, parameters});
    if (bytes->size() > _limits.eventBytes) return;
    _members.Relay(sender, request, bytes);

    if (!isAuthorized || !ValueOr(request, parameter::IS_BUFFERED, false)) return;
    const std::size_t ownBytes = object->second.isRoomObject ? 0 : BytesOf(object->first / VIEW_IDS_PER_ACTOR);
    if (_bufferedBytes + bytes->size() > _limits.bufferedBytes ||
        ownBytes + bytes->size() > _limits.bufferedBytesOfAPlayer)
        return;
    object->second.calls.push_back(bytes);
    _bufferedBytes += bytes->size();
}

void MatchObjects::Stream(const Member& sender, const Value& content) {
    const auto streams = StreamUpdates::Read(content);
    if (!streams || _members.all.size() == 1) return;

    Array allowed = StreamUpdates::Begin(streams->time);
    for (const auto& [viewId, stream, values] : streams->updates)
        if (MayCommand(sender, WithView(viewId))) StreamUpdates::Add(allowed, viewId, stream, *values);
    if (allowed.size() == 1) return;

    const SharedBytes bytes = EventWith(event::STREAMS, sender.actor, std::move(allowed));
    if (bytes->size() <= _limits.eventBytes) _members.Broadcast(bytes, sender.actor);
}

MatchObjects::Objects::iterator MatchObjects::WithView(int viewId) {
    const auto above = _objects.upper_bound(viewId);
    if (above == _objects.begin()) return _objects.end();
    const auto object = std::prev(above);
    return viewId < object->first + object->second.viewCount ? object : _objects.end();
}

bool MatchObjects::MayCommand(const Member& sender, Objects::const_iterator object) const {
    return object != _objects.end() && (sender.actor == object->second.owner || sender.actor == _members.master);
}

}  // namespace realtime
