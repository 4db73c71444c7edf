#pragma once
#include "backend/rooms/ConnectionFaults.h"
#include "realtime/rooms/RoomLimits.h"

namespace engine {
class Json;
}

namespace backend {

/// What the room server takes from a client, and how many it serves.
struct ServerLimits {
    /// The section names those that differ, as they are named here. Throws for a value that is not above 0.
    static ServerLimits Read(const engine::Json& section);

    std::size_t sockets = 2000;
    std::size_t messageBytes = 262'144;
    double operationsPerSecond = 3000;
    double bytesPerSecond = 256 * 1024;
    double burstSeconds = 5;  ///< a client may save up so much of both rates
    std::size_t unreadBytes = 1 << 20;
    double silenceSeconds = 10;
    realtime::RoomLimits room;
    ConnectionFaults network;  ///< what every connection begins with: a test may ask for "delay" and "jitter"
};

}  // namespace backend
