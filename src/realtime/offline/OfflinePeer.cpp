/*
 * Passes a client's requests to rooms in the same process and queues what comes back. Send answers
 * or forwards most operations at once, but holds property changes and events until
 * SendOutgoingCommands. Replies, events and status changes all wait in _incoming, so the listener
 * hears of them only inside DispatchIncomingCommands.
 */
#include "realtime/offline/OfflinePeer.h"

#include "realtime/offline/OfflineServer.h"

namespace realtime {
namespace {

struct InstantPing : RegionPing {
    bool StartPing(const std::string&) override { return successful = true; }
    bool Done() override { return true; }
};

}  // namespace

OfflinePeer::OfflinePeer(PeerListener& listener, std::shared_ptr<OfflineServer> server)
    : _listener(listener), _server(std::move(server)) {}

OfflinePeer::~OfflinePeer() { StopThread(); }

bool OfflinePeer::Connect(const std::string& address, const std::string&, const std::string&) {
    // A session outlives Disconnect and ends in StopThread, so connecting to another address keeps
    // the same one. The address only decides where later operations go.
    if (_session == 0) _session = _server->Attach(*this);
    _isAtGameServer = address == GAME_SERVER_ADDRESS;
    _state = PeerState::Connected;
    _incoming.emplace_back(StatusCode::Connect);
    return true;
}

void OfflinePeer::Disconnect() {
    // Only the first call queues the status; repeated ones add nothing.
    if (std::exchange(_state, PeerState::Disconnected) != PeerState::Disconnected)
        _incoming.emplace_back(StatusCode::Disconnect);
}

void OfflinePeer::StopThread() {
    // The server holds a plain pointer to this peer, so it has to be detached before the peer
    // dies. Setting the session to 0 keeps a second call, such as the destructor's, from detaching
    // again.
    if (_session != 0) _server->Detach(std::exchange(_session, 0));
    _state = PeerState::Disconnected;
    _outgoing.clear();
    _incoming.clear();
}

bool OfflinePeer::Send(const OperationRequest& given) {
    if (_state != PeerState::Connected) return false;
    const std::uint8_t code = given.code;
    const Bytes bytes = SerializeMessage(given);
    // The room works on a copy rebuilt from the bytes, which shares nothing with the caller's
    // request.
    auto request = std::get<OperationRequest>(DeserializeMessage(bytes));

    if (code == operation::SET_PROPERTIES || code == operation::RAISE_EVENT) {
        _outgoing.push_back(std::move(request));
    } else if (code == operation::AUTHENTICATE) {
        Answer({.code = code, .parameters = {{parameter::ADDRESS, std::string(MASTER_ADDRESS)}}});
    } else if (code == operation::GET_REGIONS) {
        // One array serves as both lists: a single region and, at the same index, its address.
        const Array offline = ToArray({"offline"});
        Answer({.code = code, .parameters = {{parameter::REGION, offline}, {parameter::ADDRESS, offline}}});
    } else if (code == operation::LEAVE) {
        _server->CurrentRooms().LeaveMatch(_session);
        Answer({code});
    } else if (_isAtGameServer) {
        _server->CurrentRooms().HandleMatchOperation(_session, request);
    } else {
        Answer(_server->CurrentRooms().HandleMasterOperation(_session, request));
    }
    return true;
}

void OfflinePeer::SendOutgoingCommands() {
    Rooms& rooms = _server->CurrentRooms();
    for (const OperationRequest& request : _outgoing) rooms.HandleMatchOperation(_session, request);
    _outgoing.clear();
}

void OfflinePeer::DispatchIncomingCommands() {
    while (!_incoming.empty()) {
        // The message is taken off the queue before the listener runs, because the listener may
        // call back into this peer and add to the queue or clear it. What it adds is delivered in
        // this same loop.
        const auto next = std::move(_incoming.front());
        _incoming.pop_front();
        if (const auto* status = std::get_if<StatusCode>(&next)) _listener.OnStatusChanged(*status);
        else Deliver(*std::get<SharedBytes>(next));
    }
}

void OfflinePeer::Deliver(const Bytes& bytes) {
    Message message = DeserializeMessage(bytes);
    if (auto* event = std::get_if<EventData>(&message)) _listener.OnEvent(std::move(*event));
    else _listener.OnOperationResponse(std::get<OperationResponse>(std::move(message)));
}

std::optional<double> OfflinePeer::ServerTime() const { return _server->Time(); }

std::unique_ptr<RegionPing> OfflinePeer::MakeRegionPing() { return std::make_unique<InstantPing>(); }

}  // namespace realtime
