#pragma once
#include "realtime/ClientState.h"
#include "realtime/Player.h"
#include "realtime/RoomOptions.h"
#include "realtime/wire/Messages.h"

namespace realtime {

class RegionHandler;

/// The events of a client. The frame loop raises them in order, never inside a call of the client.
struct ClientCallbacks {
    /// Carries a code of `result` and the server's message.
    using Refusal = engine::Event<int, const std::string&>;

    engine::Event<const std::shared_ptr<RegionHandler>&> onRegionListReceived;
    /// Also after a room has been left.
    engine::Event<> onConnectedToMaster;
    engine::Event<DisconnectCause> onDisconnected;

    engine::Event<> onJoinedLobby, onLeftLobby;
    /// The whole list after the lobby is joined, then its changes.
    engine::Event<const std::vector<RoomInfo>&> onRoomListUpdate;

    /// For the room's creator both are raised, in this order.
    engine::Event<> onCreatedRoom, onJoinedRoom;
    Refusal onCreateRoomFailed, onJoinRoomFailed, onJoinRandomFailed;
    engine::Event<> onLeftRoom;

    engine::Event<Player&> onPlayerEnteredRoom, onPlayerLeftRoom, onMasterClientSwitched;
    /// These carry the changed entries; a null is a removed key.
    engine::Event<const Table&> onRoomPropertiesUpdate;
    engine::Event<Player&, const Table&> onPlayerPropertiesUpdate;

    /// The game's own events.
    engine::Event<const EventData&> onEvent;
    /// The events that carry objects, calls and streams; NetworkObjects listens here.
    engine::Event<const EventData&> onObjectEvent;
};

}  // namespace realtime
