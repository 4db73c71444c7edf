#pragma once
#include <cstddef>

namespace realtime {

/// What one room may hold, and for how long.
struct RoomLimits {
    std::size_t rooms = 2000;  ///< of the whole server
    int players = 16;
    std::size_t propertyBytes = 64 * 1024;  ///< of the room and its players together
    std::size_t propertyBytesOfAPlayer = 8 * 1024;
    std::size_t listedBytes = 512;  ///< of the properties that the lobby shows
    std::size_t objects = 1000;
    std::size_t bufferedBytes = 128 * 1024;          ///< of the creations and calls that a late joiner is sent
    std::size_t bufferedBytesOfAPlayer = 32 * 1024;  ///< of those for his own objects
    std::size_t eventBytes = 128 * 1024;
    std::size_t nameLength = 128;  ///< of room names and user ids

    double secondsToEnter = 10;  ///< from the master's answer to the entry
    double secondsForExpectedUsers = 60;
    double longestEmptyLifetime = 3;
};

}  // namespace realtime
