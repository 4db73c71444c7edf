#pragma once
#include "realtime/types/Value.h"

namespace realtime {

class Client;

/// This client's copy of the properties of a room or a player.
class PropertyHolder : public engine::Object {
public:
    const Table& CustomProperties() const { return _custom; }
    /// This client's copy, for changes that are not sent. The local player brings them into his next room.
    Table& EditCustomProperties() { return _custom; }
    /// Changes this client's copy at once and sends the changes to the room; the callback follows in the next dispatch.
    /// A null removes its key. False for a reserved key and for another player's properties.
    bool SetCustomProperties(const Table& changes);

protected:
    friend class Room;

    explicit PropertyHolder(Client& client);
    /// False if this client may not write here.
    virtual bool Write(const Table& changes) = 0;
    void Apply(const Table& changes);

    engine::Ref<Client> _client;
    Table _custom, _reserved;
};

}  // namespace realtime
