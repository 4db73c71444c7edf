#pragma once
#include "realtime/wire/Messages.h"

namespace realtime {

/// The number of a client's connection. The owner of the `Rooms` assigns it, and never reuses one.
using SessionId = std::uint64_t;

/// Receives the messages that the rooms send to clients. An implementation only queues them, and must not call the
/// rooms.
class RoomOutlet {
public:
    /// An event or a response for a client in a match.
    virtual void SendToMatch(SessionId session, const SharedBytes& message) = 0;
    /// An event with the whole room list for a session that has just joined the lobby, or with the list's changes.
    virtual void SendToLobby(SessionId session, const SharedBytes& event, bool isWholeList) = 0;
    /// The session has been put out of its room, and its connection is to be closed.
    virtual void Expel(SessionId session, std::string_view reason) = 0;

    /// The lobby's watchers will be sent so many bytes for what is being done now.
    virtual void ChargeNews(std::size_t) {}
    /// The milliseconds of a round trip to the client, as measured here; none if that has not been done.
    virtual std::optional<int> PingOf(SessionId) const { return std::nullopt; }

protected:
    ~RoomOutlet() = default;
};

}  // namespace realtime
