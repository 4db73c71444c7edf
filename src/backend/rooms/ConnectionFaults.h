#pragma once

namespace backend {

/// Network faults that the room server simulates on one connection, for tests.
struct ConnectionFaults {
    double delay = 0;       ///< seconds of the engine's clock that are added to the round trip, half in each direction
    double jitter = 0;      ///< the greatest random extra delay of a message, in seconds
    bool isSilent = false;  ///< nothing passes in either direction, but the socket stays open
    bool isCut = false;     ///< the server closes the socket
};

}  // namespace backend
