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

    /// The watchers hear of an urgent change at once, and of others every few seconds.
    void Show(const std::string& room, Table entry, bool isUrgent);
    void Hide(const std::string& room);
    /// As much of the list as fits into one message.
    Table FirstPage() const;

    /// Sends newcomers the list, and the others its changes when these are due.
    void SendNews(double now);

private:
    struct Listing {
        Table entry;
        double nextUpdate = 0;  ///< for what is not urgent
    };
    struct Change {
        Table entry;
        double due = 0;
    };

    void Note(const std::string& room, Table entry, double due);
    void SendDueChanges(double now);
    void Send(const std::set<SessionId>& sessions, std::uint8_t firstCode, std::vector<Table> pages);

    RoomOutlet& _outlet;
    std::map<std::string, Listing> _listings;
    std::map<std::string, Change> _changes;
    std::set<SessionId> _watchers, _newcomers;
    double _nextUpdate = 0, _nextDue = 0;
};

}  // namespace realtime
