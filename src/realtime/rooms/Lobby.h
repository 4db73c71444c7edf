#pragma once
#include "realtime/rooms/RoomOutlet.h"

namespace realtime {

/// The list of visible rooms, and the sessions that watch it.
class Lobby {
public:
    explicit Lobby(RoomOutlet& outlet) : _outlet(outlet) {}

    /// The session gets the whole list with the next `SendNews`, after the answer to its join.
    void Join(SessionId session);
    void Leave(SessionId session);

    void Show(const std::string& room, Table entry);
    void Hide(const std::string& room);
    /// As much of the list as fits into one message.
    Table FirstPage() const;

    /// Sends newcomers the list, and the others its changes when these are due.
    void SendNews(double now);

private:
    void Send(const std::set<SessionId>& sessions, std::uint8_t firstCode, std::vector<Table> pages);

    RoomOutlet& _outlet;
    std::map<std::string, Table> _entries, _changes;
    std::set<SessionId> _watchers, _newcomers;
    double _nextUpdate = 0;
};

}  // namespace realtime
