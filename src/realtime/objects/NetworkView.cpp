/*
 * Ownership, playback delay and remote calls of a shared object. A call leaves through the client
 * as an object event, and where the target includes this client it also goes to Run, which offers
 * it to the components of the object. Everything shared hangs on _objects: without it a view sends
 * nothing and cannot be handed over, but calls to all still run here.
 */
#include "realtime/objects/NetworkView.h"

#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"
#include "realtime/types/Dropped.h"

namespace realtime {

namespace {
/// The share by which a copy runs slower or faster while its lag changes.
constexpr double CHANGE_OF_PACE = .15;

/// A method takes the object of a registered type itself, and what the engine does not list as it is.
engine::Value ToArgument(const Value& value) {
    // The branch is chosen at compile time for each type a Value can hold, and only the last one
    // wraps the content in std::any.
    const auto convert = []<class T>(const T& content) -> engine::Value {
        if constexpr (std::same_as<T, Custom>) return engine::Boxed{content.object};
        else if constexpr (engine::IsAlternativeOf<T, engine::Value>) return content;
        else return engine::Boxed{std::any(content)};
    };
    return std::visit(convert, value);
}
}  // namespace

// Ids are dealt in blocks per actor, so integer division gives the creator. With blocks of 1000,
// id 2003 would give actor 2.
int NetworkView::CreatorActorNumber() const { return _viewId / VIEW_IDS_PER_ACTOR; }

engine::Ref<Player> NetworkView::OwningPlayer() const {
    const auto room = _objects ? _objects->_client->CurrentRoom() : nullptr;
    return room ? room->GetPlayer(_ownerActorNumber) : nullptr;
}

// The lag moves towards the wanted value by at most 0.15 s per second of clock time, so 0.02 s
// after the last call it can shift by 0.003 s. A clock that steps back allows no change. A
// streamer without an entry gets a fresh one with no lag, and atLeast then decides.
double NetworkView::CopyLag(double atLeast) {
    if (!_objects) return std::max(atLeast, _copyLag);
    const double now = _objects->_client->Time();
    const double wanted = std::max(atLeast, _objects->_lags[_streamer].At(now));
    const double change = CHANGE_OF_PACE * std::max(now - std::exchange(_copyLagTime, now), 0.);
    return _copyLag = std::clamp(wanted, _copyLag - change, _copyLag + change);
}

// Needs _objects to be set. The result is cached, so it has to run again whenever the owner or the
// master client changes.
void NetworkView::RefreshIsMine() {
    const Player& player = _objects->_client->LocalPlayer();
    _isMine = _ownerActorNumber == NO_OWNER ? player.IsMasterClient() : _ownerActorNumber == player.ActorNumber();
}

bool NetworkView::MayCommand() const { return IsMine() || (_objects && _objects->_client->IsMasterClient()); }

bool NetworkView::TransferOwnership(int actorNumber) {
    if (!_objects || !_isRoomView || !MayCommand() || !_objects->_client->InRoom()) return false;
    Client& client = *_objects->_client;
    if (actorNumber != NO_OWNER && !client.CurrentRoom()->GetPlayer(actorNumber)) return false;
    // If the event cannot be sent, the owner stays as it was here too, so this client does not
    // disagree with the others.
    if (!client.RaiseObjectEvent(event::HAND_OVER, HandOver{_viewId, actorNumber}.ToValue())) return false;
    _objects->SetOwner(_instantiationId, actorNumber);
    return true;
}

/// The call is sent before it runs here, so that what the method sends follows it on every client.
void NetworkView::Call(const std::string& method, CallTarget target, Array arguments) {
    using enum CallTarget;
    const RemoteCall call{_viewId, method, std::move(arguments)};
    // A view without _objects counts as master only if its id is 0. One that has kept an id from a
    // room therefore does not run calls meant for the master.
    const bool isMaster = _objects ? _objects->_client->IsMasterClient() : _viewId == 0;
    const bool runsOnlyHere = target == MasterClient && isMaster;
    if (_objects && !runsOnlyHere) {
        // All is sent as Others, because this client runs the method itself below.
        const RaiseEventOptions options{target == MasterClient ? Receivers::MasterClient : Receivers::Others};
        const bool isBuffered = target == AllBuffered || target == OthersBuffered;
        _objects->_client->RaiseObjectEvent(event::REMOTE_CALL, call.ToValue(), options, isBuffered);
    }
    if (runsOnlyHere || target == All || target == AllBuffered) Run(method, call.arguments, MayCommand());
}

void NetworkView::Call(const std::string& method, const Player& target, Array arguments) {
    if (target.IsLocal()) return Run(method, arguments, MayCommand());
    if (!_objects) return;
    const RemoteCall call{_viewId, method, std::move(arguments)};
    _objects->_client->RaiseObjectEvent(event::REMOTE_CALL, call.ToValue(), {.targetActors = {target.ActorNumber()}});
}

void NetworkView::Run(const std::string& method, const Array& arguments, bool isFromOwnerOrMaster) {
    std::vector<engine::Value> values;
    for (const Value& argument : arguments) values.push_back(ToArgument(argument));
    const auto caller = isFromOwnerOrMaster ? engine::Caller::OwnerOrMaster : engine::Caller::AnyPlayer;

    bool wasTaken = false;
    const auto& present = Owner().Components();
    // Iterates over a copy, since a called method may add or remove components.
    for (const auto& component : std::vector<engine::Ref<engine::Component>>(present.begin(), present.end())) {
        try {
            if (component && engine::CallRemotely(*component, method, values, caller)) wasTaken = true;
        } catch (...) {
            // A method that throws has still taken the call. The failure is logged and the
            // remaining components get their turn.
            wasTaken = true;
            engine::LogFailure(method);
        }
    }
    if (!wasTaken) LogDropped("a call that no method takes from this caller with these arguments", method);
}

}  // namespace realtime

COMPONENT(realtime::NetworkView);
