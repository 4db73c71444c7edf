#pragma once
#include <functional>
#include <string>
#include <vector>

namespace realtime {

/// What a game adds to the rooms' own checks. Each part may be left empty.
struct RoomRules {
    /// Called whenever a user chooses or creates a room.
    std::function<bool(const std::string& userId, const std::string& roomName)> mayEnter;
    /// A room property that holds its writer's own user id, as a number, and nothing else. Only its writer can remove
    /// it, and it is removed when he leaves the room.
    std::string ownIdKey;
    /// Room properties that stay as the room's creator has set them.
    std::vector<std::string> fixedKeys;
    /// Room properties that only the master writes.
    std::vector<std::string> masterKeys;
    /// Called when a user has entered a room. No two rooms have the same id.
    std::function<void(const std::string& userId, const std::string& roomId)> onEntered;
    /// Called every few seconds with the users in all rooms, unless there are none.
    std::function<void(const std::vector<std::string>& userIds)> onPresence;
};

}  // namespace realtime
