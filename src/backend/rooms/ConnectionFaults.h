#pragma once

namespace backend {

/// What a test has the room server do to one connection.
struct ConnectionFaults {
    double delay = 0;       ///< seconds of the engine's clock that are added to the round trip, half in each direction
    bool isSilent = false;  ///< the server neither reads nor writes, but keeps the socket open
    bool isCut = false;     ///< the server closes the socket
};

}  // namespace backend
