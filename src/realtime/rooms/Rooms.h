#pragma once
#include "realtime/rooms/Lobby.h"
#include "realtime/rooms/RoomLimits.h"
#include "realtime/rooms/RoomRules.h"

namespace realtime {

class Match;

/// The logic of all rooms: operations in, responses and events out. It has no socket, thread or clock of its own, and
/// trusts no request.
class Rooms {
public:
    /// Returns whether the game server has issued this session token to this user.
    using UserCheck = std::function<bool(const std::string& userId, const std::string& sessionToken)>;

    /// Without `isGenuine`, user ids are not checked.
    explicit Rooms(RoomOutlet& outlet, RoomLimits limits = {}, UserCheck isGenuine = {}, RoomRules rules = {});
    ~Rooms();

    /// Sets the time in seconds, ends rooms and reservations whose time is up, and sends the lobby its news. Call it
    /// every frame or tick.
    void Advance(double now);

    /// The lobby, the room list, friends, and the choice of a room, which holds a place in it.
    OperationResponse HandleMasterOperation(SessionId session, const OperationRequest& request);
    /// False unless the master has given the session a place in the match of that id or room name.
    bool JoinMatch(SessionId session, std::string_view matchIdOrRoomName);
    /// The room entry, properties, events and the ping. The answers go to the outlet.
    void HandleMatchOperation(SessionId session, const OperationRequest& request);
    void LeaveMatch(SessionId session);
    /// Whether the session is in a room that goes on without it: with others there, its master must not be silent.
    bool CanWaitFor(SessionId session) const;
    /// The session's connection has ended.
    void Disconnect(SessionId session);

    std::size_t RoomCount() const { return _matches.size(); }

private:
    OperationResponse ChooseRoom(SessionId session, const OperationRequest& request);
    std::int16_t Create(std::string& name, const std::string& userId, const std::vector<std::string>& expectedUsers,
                        const Parameters& request);
    bool RemoveOldestDeserted();
    Match* FindRandom(const std::string& userId, const Parameters& request) const;
    Match* FindNamed(const std::string& name);
    void Enter(SessionId session, const OperationRequest& request);
    void RemoveIfOver(Match& match);
    void Remove(Match& match);
    OperationResponse FindFriends(const Parameters& request) const;
    bool IsThereOnOtherDevice(const Match& match, const std::string& userId, const Parameters& request) const;
    std::optional<std::string> GenuineUser(const Parameters& request) const;
    Match* MatchOf(SessionId session) const;
    std::string UnusedName();
    void Sweep();

    RoomOutlet& _outlet;
    RoomLimits _limits;
    UserCheck _isGenuine;
    RoomRules _rules;
    Lobby _lobby{_outlet};
    std::map<std::string, std::unique_ptr<Match>> _matches;  ///< by room name
    std::unordered_map<SessionId, Match*> _matchOfSession;
    std::uint64_t _lastMatchNumber = 0;
    double _now = 0, _nextSweep = 0;
};

}  // namespace realtime
