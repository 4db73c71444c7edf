#pragma once
#include "realtime/rooms/Members.h"
#include "realtime/rooms/RoomLimits.h"
#include "realtime/wire/ObjectEvents.h"

namespace realtime {

/// The server's record of one room's network objects: which players may control each, and the messages that recreate
/// them for a late joiner.
class MatchObjects {
public:
    MatchObjects(Members& members, const RoomLimits& limits) : _members(members), _limits(limits) {}

    /// Checks and relays a member's event with a reserved code.
    void Handle(const Member& sender, std::uint8_t code, const Value& content, const Parameters& request);
    /// Sends the objects in the order of their creation, each with its buffered calls.
    void Replay(const Member& newcomer);
    /// Destroys the objects of a player who has left, and returns those of the room.
    void ReleaseAllOf(int actor);

private:
    struct Object {
        std::uint64_t number;  ///< in the order of creation
        int viewCount;
        int owner;
        bool isRoomObject;
        SharedBytes creation;
        int ownerInCreation;
        std::vector<SharedBytes> calls;
    };
    using Objects = std::map<int, Object>;  ///< by instantiation id

    void Create(const Member& sender, const Value& content);
    bool MayCreate(const Member& sender, const ObjectCreation& creation, std::size_t bytes);
    void Destroy(Objects::iterator object, int sender);
    void Transfer(const Member& sender, const Value& content);
    void SetOwner(Objects::iterator object, int owner);
    static void NameOwnerInCreation(Object& object);
    void Call(const Member& sender, const Value& content, const Parameters& request);
    void Stream(const Member& sender, const Value& content);

    /// What a player's own objects and their calls take up of the buffer.
    std::size_t BytesOf(int creator) const;
    Objects::iterator WithView(int viewId);
    bool MayCommand(const Member& sender, Objects::const_iterator object) const;

    Members& _members;
    const RoomLimits& _limits;
    Objects _objects;
    std::uint64_t _lastNumber = 0;
    std::size_t _bufferedBytes = 0;
};

}  // namespace realtime
