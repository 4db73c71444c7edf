#include "realtime/offline/OfflineServer.h"

#include "realtime/offline/OfflinePeer.h"

namespace realtime {

SessionId OfflineServer::Attach(OfflinePeer& peer) {
    _peers[++_lastSession] = &peer;
    return _lastSession;
}

void OfflineServer::Detach(SessionId session) {
    _peers.erase(session);
    _rooms.Disconnect(session);
}

Rooms& OfflineServer::CurrentRooms() {
    _rooms.Advance(Time());
    return _rooms;
}

/// Starts at one second, since a client takes 0 for a clock that has not been fetched.
double OfflineServer::Time() const { return 1 + engine::Time().real - _startedAt; }

void OfflineServer::SendToMatch(SessionId session, const SharedBytes& message) {
    _peers.at(session)->_incoming.emplace_back(message);
}

void OfflineServer::Expel(SessionId session, std::string_view) {
    _peers.at(session)->_incoming.emplace_back(StatusCode::Exception);
}

}  // namespace realtime
