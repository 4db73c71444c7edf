#pragma once
#include "realtime/types/Value.h"

namespace realtime {

/// How a room is created.
struct RoomOptions {
    int maxPlayers = 0;  ///< 0: as many as the server allows
    bool isVisible = true;
    bool isOpen = true;
    Table customRoomProperties;
    std::vector<std::string> customRoomPropertiesForLobby;
    int emptyRoomTtl = 0;  ///< milliseconds that the room outlives its last player
    bool publishUserId = false;
};

/// A room in the lobby's list.
struct RoomInfo {
    std::string name;
    bool isOpen = false;
    int playerCount = 0;
    int maxPlayers = 0;
    Table customProperties;  ///< the listed ones
    bool removedFromList = false;
};

}  // namespace realtime
