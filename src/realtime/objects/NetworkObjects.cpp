/*
 * Shares scene objects between the clients of a room. An own object is cloned, given a block of
 * view ids and announced; the others build the same template from the announcement and number its
 * views alike, so that an id means the same view everywhere. `_views` maps those ids to views, and
 * calls, owner changes, streams and destruction all find their target through it. On a frame tick
 * the streams of own views are gathered into one message. Leaving the room cuts the views loose
 * but leaves their objects in the scene.
 */
#include "realtime/objects/NetworkObjects.h"

#include "realtime/Client.h"
#include "realtime/types/Dropped.h"

namespace realtime {

using engine::Ref;
using engine::SceneObject;

namespace {

constexpr double STREAM_INTERVAL = 1. / 20;

/// Keeps a peer from having any other template built and injected. The view may come from a template that the root's
/// row names.
bool MayHaveView(const engine::Template& model, int levelsLeft = 4) {
    // Counting down from 4 means that at most four templates in a chain are read, which also ends
    // a chain that refers back to itself.
    if (!model || levelsLeft == 0) return false;
    const std::string_view text = model.Text();
    // A plain text search also finds a view below the root, so Create checks the root again on the
    // copy.
    if (text.contains(engine::NameOfType<NetworkView>())) return true;
    for (const auto line : std::views::split(text, '\n')) {
        const std::string_view row(line.begin(), line.end());
        if (row.empty() || row.starts_with('#')) continue;
        for (const auto letters : std::views::split(row, ' ')) {
            std::string_view word(letters.begin(), letters.end());
            // Words are split at spaces, so "a/b," has to lose its comma before it can be found as
            // a template.
            if (word.ends_with(',')) word.remove_suffix(1);
            if (word.contains('/') && MayHaveView(engine::Template::Find(word), levelsLeft - 1)) return true;
        }
        // Only the first row that is neither empty nor a comment is examined: it is the root's.
        break;
    }
    return false;
}

template <class T> std::vector<Ref<T>> AsRefs(const std::vector<T*>& pointers) {
    return {pointers.begin(), pointers.end()};
}

}  // namespace

NetworkObjects::NetworkObjects(Client& client) : _client(&client) {
    client.onObjectEvent.Add(engine::On<&NetworkObjects::OnObjectEvent>(this));
    client.onMasterClientSwitched.Add(engine::On<&NetworkObjects::RefreshIsMine>(this));
    client.onLeftRoom.Add(engine::On<&NetworkObjects::SilenceAll>(this));
    engine::FrameLoop::Current().onInputSources.Add(engine::On<&NetworkObjects::WriteStreamsWhenDue>(this));
}

Ref<SceneObject> NetworkObjects::Instantiate(const std::string& templatePath, glm::vec3 position, glm::quat rotation,
                                             Array data) {
    return CreateOwn({.owner = _client->LocalPlayer().ActorNumber(),
                      .templatePath = templatePath,
                      .position = position,
                      .rotation = rotation,
                      .data = std::move(data)});
}

Ref<SceneObject> NetworkObjects::InstantiateRoomObject(const std::string& templatePath, glm::vec3 position,
                                                       glm::quat rotation, Array data) {
    // No owner is named here. The room flag makes CreateOwn insist that this client is the master.
    return CreateOwn({.isRoomObject = true,
                      .templatePath = templatePath,
                      .position = position,
                      .rotation = rotation,
                      .data = std::move(data)});
}

Ref<SceneObject> NetworkObjects::CreateOwn(ObjectCreation creation) {
    // Done before the object is announced, so that all clients receive the same unit rotation.
    creation.rotation = glm::normalize(creation.rotation);
    if (_client->InRoom() && (!creation.isRoomObject || _client->IsMasterClient())) return Create(creation, true);
    engine::LogError("{} cannot be made: this client is {}.", creation.templatePath,
                     _client->InRoom() ? "not the master" : "in no room");
    return nullptr;
}

/// An own object is announced before it wakes, so that its first calls follow its creation.
Ref<SceneObject> NetworkObjects::Create(ObjectCreation& creation, bool isOwn) {
    const auto prepare = [&](SceneObject& copy) {
        if (!copy.Get<NetworkView>()) throw std::invalid_argument("it has no NetworkView at its root");
        const auto views = copy.GetAllBelow<NetworkView>(engine::Inactive::Too);
        // Announce has to precede Register, because it fills in the instantiation id from which
        // Register numbers the views.
        if (isOwn) Announce(creation, int(views.size()));
        else if (creation.viewCount != int(views.size())) throw std::invalid_argument("its views do not match");
        copy.SetPosition(creation.position);
        copy.SetRotation(creation.rotation);
        Register(views, creation);
    };

    Ref<SceneObject> object;
    try {
        const auto model = engine::Template::Find(creation.templatePath);
        if (!MayHaveView(model)) throw std::invalid_argument("there is no such template with a NetworkView");
        object = &model.CloneTo(engine::Scenes::Current().Root(), prepare);
    } catch (const std::exception& failure) {
        const std::string why = fmt::format("{} cannot be made: {}", creation.templatePath, failure.what());
        if (isOwn) engine::LogError("{}", why);
        else LogDropped("an object", why);
    }
    if (!object) return nullptr;

    const auto room = _client->CurrentRoom();
    // Ids are built from the creator's actor number, and the division gives it back: with 1000 ids
    // per actor, 2001 / 1000 is actor 2. This also names the master that made a room object.
    const MessageInfo info{room ? room->GetPlayer(creation.instantiationId / VIEW_IDS_PER_ACTOR) : nullptr,
                           _client->Time(), object->Get<NetworkView>()};
    // The callbacks are held as references and checked before each call, because an earlier one
    // may have destroyed a later one.
    for (const auto& callback : AsRefs(object->GetAll<InstantiateCallback>())) {
        if (!callback) continue;
        try {
            callback->OnNetworkInstantiate(info);
        } catch (const std::exception& failure) {
            // An own object survives a failing callback, since the other clients have already been
            // told of it.
            if (isOwn) {
                engine::LogFailure(*this, "OnNetworkInstantiate");
                continue;
            }
            // Left half made, it would fail again in each frame.
            LogDropped("an object", fmt::format("{}: {}", creation.templatePath, failure.what()));
            if (const auto rest = Forget(creation.instantiationId)) rest->DestroyNow();
            return nullptr;
        }
    }
    return object;
}

void NetworkObjects::Announce(ObjectCreation& creation, int viewCount) {
    creation.viewCount = viewCount;
    creation.instantiationId = TakeViewIds(viewCount);
    Value content = creation.ToValue();
    // Reads the content back as a receiver would, so that an object which the others would refuse
    // fails here, before anything is sent.
    if (!ObjectCreation::Read(content)) throw std::invalid_argument("its place is no number, or it has too many views");
    _client->RaiseObjectEvent(event::CREATE_OBJECT, std::move(content));
}

// Finds a free block of consecutive ids in this actor's range. With 1000 ids per actor, actor 2
// asking for 3 gets 2001 to 2003, and `_lastCount` ends at 3, so the next block starts at 2004.
// The base id 2000 itself is not handed out.
int NetworkObjects::TakeViewIds(int count) {
    const int base = _client->LocalPlayer().ActorNumber() * VIEW_IDS_PER_ACTOR;
    for (int tries = 0; tries < VIEW_IDS_PER_ACTOR; ++tries) {
        // Starts over when the block would leave the range: 996 + 3 still fits and ends at 2999,
        // while 997 + 3 reaches 1000 and wraps to 2001.
        if (_lastCount + count >= VIEW_IDS_PER_ACTOR) _lastCount = 0;
        const int first = base + ++_lastCount;
        const auto taken = _views.lower_bound(first);
        // The first id in use at or after the start shows whether the block is free. If 2002 is
        // taken, a block of 3 fails at 2001 and 2002 and succeeds at 2003.
        if (taken != _views.end() && taken->first < first + count) continue;
        _lastCount += count - 1;
        return first;
    }
    throw std::length_error("all view ids are in use");
}

// Numbers the views in the order in which they were found, so all clients must find them in the
// same order. The first gets the instantiation id itself, and Forget relies on that being the
// root's view.
void NetworkObjects::Register(const std::vector<NetworkView*>& views, const ObjectCreation& creation) {
    int viewId = creation.instantiationId;
    for (NetworkView* view : views) {
        view->_objects = this;
        view->_viewId = viewId++;
        view->_instantiationId = creation.instantiationId;
        view->_ownerActorNumber = creation.owner;
        view->_isRoomView = creation.isRoomObject;
        view->_instantiationData = creation.data;
        view->RefreshIsMine();
        _views[view->_viewId] = view;
    }
    // Each observable joins the view that GetAbove finds for it. Its index in `_observed` is the
    // stream number in updates, so this order must be the same on all clients too.
    for (Observable* observable : views.front()->Owner().GetAllBelow<Observable>(engine::Inactive::Too)) {
        const SceneObject& object = dynamic_cast<engine::Component&>(*observable).Owner();
        object.GetAbove<NetworkView>()->_observed.emplace_back(observable);
    }
}

Ref<NetworkView> NetworkObjects::Find(int viewId) const {
    const auto found = _views.find(viewId);
    return found == _views.end() ? nullptr : found->second;
}

std::vector<Ref<NetworkView>> NetworkObjects::ViewsOfObject(int instantiationId) const {
    std::vector<Ref<NetworkView>> views;
    // An object's ids are adjacent, so the walk can stop at the first view of another object.
    // Entries whose view is gone cannot tell their object and are stepped over.
    for (auto next = _views.lower_bound(instantiationId); next != _views.end(); ++next) {
        if (!next->second) continue;
        if (next->second->_instantiationId != instantiationId) break;
        views.push_back(next->second);
    }
    return views;
}

bool NetworkObjects::DestroyObject(NetworkView& view) {
    // A view that is not shared, or no longer, concerns this client alone, so nothing is
    // announced.
    if (!view._objects) {
        view.Owner().Destroy();
        return true;
    }
    if (!view.MayCommand()) return false;
    _client->RaiseObjectEvent(event::DESTROY_OBJECT, view._instantiationId);
    if (const auto object = Forget(view._instantiationId)) object->Destroy();
    return true;
}

/// Ends the sharing of an object's views, and returns its root object.
Ref<SceneObject> NetworkObjects::Forget(int instantiationId) {
    // Looked up first, because the loop erases the root's entry along with the rest.
    const auto root = Find(instantiationId);
    for (const auto& view : ViewsOfObject(instantiationId)) {
        view->_objects = nullptr;
        _views.erase(view->_viewId);
    }
    // The loop skips a root view that has already been destroyed, so its entry is erased here.
    _views.erase(instantiationId);
    return root ? &root->Owner() : nullptr;
}

// Updates all views before it raises any event, so that a handler sees the whole object under its
// new owner. Handlers may destroy views, hence the second check, and a view that already had this
// owner raises nothing.
void NetworkObjects::SetOwner(int instantiationId, int owner) {
    std::vector<Ref<NetworkView>> changed;
    for (const auto& view : ViewsOfObject(instantiationId)) {
        if (std::exchange(view->_ownerActorNumber, owner) != owner) changed.push_back(view);
        view->RefreshIsMine();
    }
    for (const auto& view : changed)
        if (view) view->onOwnerChanged.Raise();
}

// Also runs when the master changes, since that can decide who controls the room's objects.
void NetworkObjects::RefreshIsMine() {
    for (const auto& [viewId, view] : _views)
        if (view) view->RefreshIsMine();
}

void NetworkObjects::SilenceAll() {
    // `_views` is emptied before the walk. Without `_objects`, a later DestroyObject on such a
    // view destroys it locally.
    for (const auto& [viewId, view] : std::exchange(_views, {}))
        if (view) view->_objects = nullptr;
    _lags.clear();
    _lastCount = 0;
}

void NetworkObjects::OnObjectEvent(const EventData& event) {
    switch (event.code) {
        case event::CREATE_OBJECT: return OnCreation(event);
        case event::REMOTE_CALL: return OnCall(event);
        case event::STREAMS: return ReadStreams(event);
        case event::HAND_OVER:
            if (const auto handOver = HandOver::Read(event.CustomData())) SetOwner(handOver->viewId, handOver->owner);
            return;
        case event::DESTROY_OBJECT:
            if (const auto* id = event.CustomData().As<int>())
                if (const auto object = Forget(*id)) object->DestroyNow();
            return;
        default: return;
    }
}

void NetworkObjects::OnCreation(const EventData& event) {
    auto creation = ObjectCreation::Read(event.CustomData());
    // An id that is already in use is ignored, so a repeated announcement does not make a second
    // object.
    if (creation && !Find(creation->instantiationId)) Create(*creation, false);
}

void NetworkObjects::OnCall(const EventData& event) {
    const auto call = RemoteCall::Read(event.CustomData());
    // Unreadable calls and calls to unknown views are dropped. A call without the authorization
    // parameter counts as not authorized.
    if (const auto view = call ? Find(call->viewId) : nullptr)
        view->Run(call->method, call->arguments, ValueOr(event.parameters, parameter::IS_AUTHORIZED, false));
}

void NetworkObjects::ReadStreams(const EventData& event) {
    const auto streams = StreamUpdates::Read(event.CustomData());
    const auto room = _client->CurrentRoom();
    if (!streams || !room) return;
    const auto sender = room->GetPlayer(event.sender);
    // Noted once for each message, even if none of its updates can be applied.
    _lags[event.sender].OnUpdates(streams->time, _client->Time());
    for (const StreamUpdates::Update& update : streams->updates) {
        const auto view = Find(update.viewId);
        // Own views ignore what others stream for them. A negative stream number becomes a huge
        // one in the cast, so the one comparison rejects it too.
        if (!view || view->IsMine() || std::size_t(update.stream) >= view->_observed.size()) continue;
        view->_streamer = event.sender;
        const auto observable = view->_observed[std::size_t(update.stream)];
        if (!observable) continue;
        StreamReader reader(*update.values);
        // A failing reader loses only its own update, and the rest of the message is still read.
        try {
            observable->OnReadStream(reader, {sender, streams->time, view});
        } catch (const std::exception& failure) {
            LogDropped("a stream update", failure.what());
        }
    }
}

void NetworkObjects::WriteStreamsWhenDue() {
    if (_views.empty() || !_client->InRoom() || !_streamTicks.IsDue(STREAM_INTERVAL)) return;
    // Entries of destroyed views go here, which lets the loop below use each view unchecked and
    // frees their ids for TakeViewIds.
    std::erase_if(_views, [](const auto& entry) { return !entry.second; });
    // The writers are listed first because OnWriteStream may create or destroy objects, which
    // would change `_views` during a walk over it.
    _writers.clear();
    for (const auto& [viewId, view] : _views)
        if (!view->_observed.empty() && view->IsWorking() && view->IsMine()) _writers.push_back(view);

    _streamContent = StreamUpdates::Begin(_client->Time(), std::move(_streamContent));
    for (const auto& view : _writers)
        for (std::size_t stream = 0; view && stream < view->_observed.size(); ++stream) WriteStream(view, stream);
    // A single item is just what Begin put there, so without updates nothing is raised. Streams
    // that were raised are sent at once.
    if (_streamContent.size() > 1 && _client->RaiseStreams(_streamContent)) _client->SendAllOutgoingCommands();
    // Takes the value arrays back out of the content, so that the next tick can fill them again.
    for (Value& item : _streamContent)
        if (auto* values = std::get_if<Array>(&item)) _spareValues.push_back(std::move(*values));
}

void NetworkObjects::WriteStream(const Ref<NetworkView>& view, std::size_t stream) {
    const auto observable = view->_observed[stream];
    if (!observable) return;
    if (_spareValues.empty()) _spareValues.emplace_back();
    StreamWriter writer(std::move(_spareValues.back()));
    _spareValues.pop_back();
    engine::Guard(*this, "OnWriteStream", [&] { observable->OnWriteStream(writer); });
    Array values = writer.Take();
    // The callback may have destroyed the view, so it is checked again. A stream that wrote
    // nothing takes no room in the message, and its array returns to the spares.
    if (view && !values.empty()) StreamUpdates::Add(_streamContent, view->_viewId, int(stream), std::move(values));
    else _spareValues.push_back(std::move(values));
}

}  // namespace realtime
