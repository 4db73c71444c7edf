#pragma once

namespace backend {

/// What a test has the room server do to one connection.
struct ConnectionFaults {
    double delay = 0;       ///< seconds of the engine's clock that are added to the round trip, half in each direction
    double jitter = 0;      ///< seconds by which a message may take longer still, each as chance has it
    bool isSilent = false;  ///< the server neither reads nor writes, but keeps the socket open
    bool isCut = false;     ///< the server closes the socket
};

}  // namespace backend
