#pragma once
#include "backend/rooms/ConnectionFaults.h"
#include "realtime/rooms/RoomLimits.h"

namespace engine {
class Json;
}

namespace backend {

/// The room server's limits for the traffic of one client and for the number of clients.
struct ServerLimits {
    /// Takes what hosts, tests and benchmarks set from the section, by the members' names. Throws for any other name,
    /// and for a value that is not above 0.
    static ServerLimits Read(const engine::Json& section);

    std::size_t sockets = 2000;
    std::size_t socketsOfAnAddress = 200;  ///< so that one player cannot keep the others out
    /// What all connections from an address may make the server send, to whomever. The others wait.
    double sentBytesOfAnAddress = 2 << 20;
    /// After so long in one poll the rest waits for the next, which begins with those who have taken the least time.
    double pollSeconds = 0.01;
    std::size_t messageBytes = 262'144;
    /// What a client may send and make the server answer him, where each operation and each value count as some bytes
    /// more than they have.
    double bytesPerSecond = 256 * 1024;
    double burstSeconds = 5;  ///< the longest time for which unused parts of this and of an address's share add up
    /// What a member makes each of the others receive. A master's busiest second takes 16 KB; of the most at once, ten
    /// fit into `unreadBytes`.
    double relayedBytesPerSecond = 32 * 1024, relayedBytesAtOnce = 96 * 1024;
    std::size_t unreadBytes = 1 << 20;
    double silenceSeconds = 10;
    /// In place of it, for a member of a room whom nobody waits for.
    double memberSilenceSeconds = 30;
    /// In place of these, for a client that has announced a pause.
    std::size_t pauseUnreadBytes = 2 << 20;
    double pauseSeconds = 60;
    realtime::RoomLimits room;
    ConnectionFaults network;  ///< what every connection begins with: a test may ask for "delay" and "jitter"
};

}  // namespace backend
