#pragma once
#include "realtime/rooms/Rooms.h"

namespace realtime {

class OfflinePeer;

/// The rooms behind offline peers. Its clock is the engine's real time.
class OfflineServer final : RoomOutlet {
public:
    explicit OfflineServer(RoomLimits limits = {}, Rooms::UserCheck isGenuine = {})
        : _rooms(*this, limits, std::move(isGenuine)) {}

    SessionId Attach(OfflinePeer& peer);
    void Detach(SessionId session);
    /// The rooms, brought up to the present time.
    Rooms& CurrentRooms();
    double Time() const;

private:
    void SendToMatch(SessionId session, const SharedBytes& message) override;
    void SendToLobby(SessionId session, const SharedBytes& event, bool) override { SendToMatch(session, event); }
    void Expel(SessionId session, std::string_view reason) override;

    Rooms _rooms;
    std::map<SessionId, OfflinePeer*> _peers;
    SessionId _lastSession = 0;
    double _startedAt = engine::Time().real;
};

}  // namespace realtime
