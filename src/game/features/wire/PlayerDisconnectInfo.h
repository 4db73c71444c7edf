#pragma once
#include "realtime/types/ByteWriter.h"

namespace Disconnect {

/// A player who lost the connection and for whom the room keeps a place.
struct PlayerDisconnectInfo {
    static realtime::Bytes Serialize(const PlayerDisconnectInfo& info);
    static PlayerDisconnectInfo Deserialize(realtime::ByteView bytes);
    bool operator==(const PlayerDisconnectInfo&) const = default;

    int InnerId = 0;          // the profile's id
    float ReconnectTill = 0;  // in the realtime service's time
    int TeamId = 0;
};

}  // namespace Disconnect
