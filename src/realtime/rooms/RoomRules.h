#pragma once
#include "realtime/types/Value.h"

namespace realtime {

/// What a game adds to the rooms' own checks. Each part may be left empty. All battles wait for its functions.
struct RoomRules {
    /// Called whenever a user chooses or creates a room.
    std::function<bool(const std::string& userId, const std::string& roomName)> mayEnter;
    /// Rooms whose names begin so belong to all whom `mayEnter` admits: nobody limits or closes them, or puts others
    /// out.
    std::string commonRooms;
    /// The users for whom that user may have a room hold places.
    std::function<std::vector<std::string>(const std::string& userId)> companionsOf;
    /// How many of a new room's places no user gets, by its properties.
    std::function<int(const Table& properties)> placesForBots;
    /// A room property that holds its writer's own user id, as a number, and nothing else. Only its writer can remove
    /// it, and it is removed when he leaves the room.
    std::string ownIdKey;
    /// Whether that user may write it into a room of which he is not the master.
    std::function<bool(const std::string& userId)> mayMark;
    /// Room properties that stay as the room's creator has set them.
    std::vector<std::string> fixedKeys;
    /// All else that a member who is not the master may write into the room: these keys, each with this value alone.
    std::optional<Table> memberWrites;
    /// Player properties that hold a player's ping in milliseconds. A game cannot make it less than the server
    /// measures.
    std::vector<std::string> pingKeys;
    /// Called when a user has entered a room, and when he is no longer in it. No two rooms have the same id.
    std::function<void(const std::string& userId, const std::string& roomId)> onEntered, onLeft;
    /// Called for each event that a room's master sends, with the users to whom alone it goes, if it names any.
    std::function<void(const std::string& roomId, const std::string& masterId,
                       const std::vector<std::string>& receivers, const Value& content)>
        onMasterEvent;
};

}  // namespace realtime
