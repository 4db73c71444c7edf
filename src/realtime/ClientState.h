#pragma once
#include "engine/Engine.h"

namespace realtime {

NAMED_ENUM(ClientState, int, PeerCreated, ConnectingToNameServer, ConnectedToNameServer, Authenticating,
           ConnectingToMasterServer, DisconnectingFromMasterServer = 5, ConnectedToMasterServer, JoiningLobby,
           JoinedLobby, ConnectingToGameServer, Joining, DisconnectingFromGameServer = 11, Joined, Leaving,
           Disconnecting, Disconnected, DisconnectingFromNameServer = 18);
NAMED_ENUM(ServerKind, int, MasterServer = 0, GameServer = 1, NameServer = 2);
NAMED_ENUM(DisconnectCause, int, ByClient, ConnectFailed, ConnectionLost, Refused);
/// The service that runs the battles' rooms: the hosted one, or the open-source game server.
NAMED_ENUM(Backend, int, Hosted = 0, OpenSource = 1);

}  // namespace realtime
