#pragma once
#include "realtime/wire/Messages.h"

namespace realtime {

/// One client's connection, numbered by whoever runs the rooms. A number is never used again.
using SessionId = std::uint64_t;

/// Takes what the rooms have to say. It only queues, and does not call the rooms from inside.
class RoomOutlet {
public:
    /// An event or a response for a client in a match.
    virtual void SendToMatch(SessionId session, const SharedBytes& message) = 0;
    /// An event with the room list or its changes.
    virtual void SendToLobby(SessionId session, const SharedBytes& event) = 0;
    /// The session has been put out of its room, and its connection is to be closed.
    virtual void Expel(SessionId session, std::string_view reason) = 0;

protected:
    ~RoomOutlet() = default;
};

}  // namespace realtime
