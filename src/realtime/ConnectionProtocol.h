#pragma once
#include "engine/Engine.h"

namespace realtime {

/// What carries a connection to the realtime service.
NAMED_ENUM(ConnectionProtocol, std::uint8_t, Udp = 0, Tcp = 1, WebSocket = 4, WebSocketSecure = 5);

}  // namespace realtime
