#pragma once
#include <functional>
#include <string>
#include <vector>

namespace realtime {

/// What a game adds to the rooms' own checks. Each part may be left empty.
struct RoomRules {
    /// Asked whenever a user chooses or creates a room.
    std::function<bool(const std::string& userId, const std::string& roomName)> mayEnter;
    /// A room property that holds its writer's own user id, as a number, and nothing else. Only he removes it, and it
    /// goes when he leaves the room.
    std::string ownIdKey;
    /// Hears every few seconds who is in a room, unless nobody is.
    std::function<void(const std::vector<std::string>& userIds)> onPresence;
};

}  // namespace realtime
