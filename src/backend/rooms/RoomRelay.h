#pragma once
#include <poll.h>

#include "backend/rooms/RoomConnection.h"
#include "realtime/rooms/Rooms.h"

namespace backend {

/// Carries the messages between the open sockets and the rooms. For one thread.
class RoomRelay final : private realtime::RoomOutlet {
public:
    RoomRelay(const ServerLimits& limits, realtime::Rooms::UserCheck isGenuine, realtime::RoomRules rules);

    void Add(std::unique_ptr<realtime::WebSocket> socket);
    /// Advances the clock, reads and answers the messages that have arrived, and writes what is due. Never blocks.
    void Poll(double seconds);

    std::size_t SocketCount() const { return _connections.size(); }
    std::size_t RoomCount() const { return _rooms.RoomCount(); }
    void JumpClock(double seconds) { _clockOffset += seconds; }
    /// That user's newest connection, or the newest of all for an empty id. Throws if there is none.
    RoomConnection& ConnectionOf(const std::string& userId);

private:
    void SendToMatch(realtime::SessionId session, const realtime::SharedBytes& message) override;
    void SendToLobby(realtime::SessionId session, const realtime::SharedBytes& event, bool isWholeList) override;
    void Expel(realtime::SessionId session, std::string_view reason) override;
    void ChargeNews(std::size_t bytes) override;
    std::optional<int> PingOf(realtime::SessionId session) const override;

    /// A connection to read from.
    struct Visit {
        realtime::SessionId session;
        RoomConnection* connection;
        bool isReadable;
    };

    void Serve(double seconds);
    void PutInTurn();
    void RefillHouseholds(double seconds);
    /// For how many seconds the client may now be silent.
    double LongestSilence(realtime::SessionId session, const RoomConnection& connection) const;
    void FindReadable();
    void Guarded(realtime::SessionId session, const auto& work);
    void CloseEnded();
    void Take(realtime::SessionId session, RoomConnection& connection, const realtime::Envelope& envelope);
    realtime::OperationRequest ReadRequest(realtime::ByteView bytes);
    std::optional<std::string> Call(realtime::SessionId session, const realtime::Envelope& call);
    void TakeMatchData(realtime::SessionId session, RoomConnection& connection, const realtime::Envelope& data);

    const ServerLimits _limits;
    realtime::Rooms _rooms;
    std::map<std::string, Household> _households;  ///< by what NetworkOf gives for their addresses
    std::map<realtime::SessionId, RoomConnection> _connections;
    std::set<realtime::SessionId> _ended;
    std::vector<Visit> _visits;      ///< of this poll
    std::vector<pollfd> _readiness;  ///< in the order of the connections
    realtime::SessionId _lastSession = 0;
    bool _isBehind = false;  ///< somebody had to wait in the last poll
    realtime::SharedBytes _lastNews;
    std::string _lastNewsText;
    RoomConnection* _caller = nullptr;  ///< whose operation is being handled: he pays for all that it sends
    double _now = 0;
    double _clockOffset = 1;  ///< clients read a time of 0 as "not fetched yet"
};

}  // namespace backend
