#pragma once
#include "realtime/PropertyHolder.h"

namespace realtime {

/// A player in the current room. A `Ref` to another player reads as none once he has left.
class Player : public PropertyHolder {
public:
    static constexpr int NO_ACTOR = -1;

    Player(Client& client, int actorNumber) : PropertyHolder(client), _actorNumber(actorNumber) {}

    /// Counts from 1 in each room. The local player has NO_ACTOR outside a room.
    int ActorNumber() const { return _actorNumber; }
    std::string NickName() const;
    /// Another player's is empty unless the room publishes user ids.
    std::string UserId() const;
    bool IsLocal() const;
    bool IsMasterClient() const;

protected:
    bool Write(const Table&) override { return false; }

private:
    friend class Client;

    int _actorNumber;
};

}  // namespace realtime
