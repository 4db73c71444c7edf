#pragma once
#include "realtime/rooms/Lobby.h"
#include "realtime/rooms/MatchObjects.h"
#include "realtime/rooms/RoomRules.h"

namespace realtime {

/// One room on the server: its places, members and properties.
class Match {
public:
    Match(RoomOutlet& outlet, Lobby& lobby, const RoomLimits& limits, const RoomRules& rules, std::string id,
          std::string name);
    Match(const Match&) = delete;

    /// Applies the options of the request that creates the room. Returns a code of `result`, as the functions below do.
    std::int16_t Configure(const std::string& userId, const Parameters& request, double now);
    const std::string& Id() const { return _id; }
    const std::string& Name() const { return _name; }

    /// Holds a place for the session until it enters, and one for each expected user.
    std::int16_t HoldPlaces(SessionId session, const std::string& userId, const std::vector<std::string>& expectedUsers,
                            double now);
    bool HoldsPlaceFor(SessionId session) const { return _places.contains(session); }
    /// Whether a player who joins a random room with these listed properties may be sent to this one.
    bool Suits(const std::string& userId, const Table& expectedProperties) const;
    /// Whether a player who has asked for the newer room may be sent to this one: it was made a moment earlier for the
    /// same listed properties, and has a place for him and for those whom he expects.
    bool CanReplace(const Match& newer, const std::string& userId, const std::vector<std::string>& expectedUsers) const;
    /// The session token with which the user has entered; empty if he is not there.
    std::string TokenOf(const std::string& userId) const;
    /// None if the room is hidden.
    std::vector<std::string> VisibleUsers() const;

    /// Sends the response itself if the entry succeeds.
    std::int16_t Enter(SessionId session, const std::string& userId, const OperationRequest& request, double now);
    bool HasMember(SessionId session) { return _members.WithSession(session) != nullptr; }
    /// Whether nobody else depends on this member, as all do on their master.
    bool CanWaitFor(SessionId session) const;
    void SetProperties(SessionId session, const Parameters& request);
    void RaiseEvent(SessionId session, const Parameters& request, double now);
    /// Takes away the session's place or membership.
    void Remove(SessionId session, double now);

    /// Whether nobody is in it or on his way.
    bool IsDeserted() const { return _members.all.empty() && _places.empty(); }
    double MadeAt() const { return _madeAt; }
    /// Frees the reserved places whose time is up. True if the room has ended.
    bool Expire(double now);

private:
    /// A place that the master server has reserved for a session until it enters.
    struct Place {
        std::string userId;
        double until;
    };

    /// What decides whether a player who looks for a room can enter this one: a change of it is urgent news.
    struct Door {
        bool isOpen = false;
        int placesLeft = 0;
        Value mark;
        bool operator==(const Door&) const = default;
    };

    bool IsCommon() const { return !_rules.commonRooms.empty() && _name.starts_with(_rules.commonRooms); }
    bool HasPlacesFor(const std::string& userId, const std::vector<std::string>& expectedUsers) const;
    int NumberFor(const std::string& userId);
    OperationResponse Welcome(const Member& newcomer, std::uint8_t code, bool isCreator) const;
    Table PublicProperties(const Member& member) const;
    void Expel(SessionId session, std::string_view reason, double now);

    Table WithMeasuredPings(SessionId session, Table changes) const;
    std::int16_t WriteRoom(const Member& writer, const Table& changes);
    bool MayWriteAsMember(const Member& writer, const Table::Entry& change) const;
    bool MayWriteOwnId(const Member& writer, const Table& changes) const;
    void DropOwnIdOf(const Member& leaver);
    std::int16_t NameMaster(const Member& writer, int actor);
    std::int16_t ChangeRoom(const Table& changes, std::size_t most);
    std::int16_t Change(Properties& properties, const Table& changes, std::size_t most);
    template <class Holder> Table Listed(const Holder& properties) const;
    bool Flag(std::uint8_t key) const;
    void UpdateLobby();

    RoomOutlet& _outlet;
    Lobby& _lobby;
    const RoomLimits& _limits;
    const RoomRules& _rules;
    std::string _id, _name;

    int _maxPlayers = 0, _mostUsers = 0;
    double _emptyLifetime = 0;
    bool _publishesUserIds = false;
    std::vector<std::string> _listedKeys;
    Table _madeFor;  ///< the listed properties that it began with, if its creator has not named it
    double _madeAt = 0;

    Members _members{_outlet};
    MatchObjects _objects{_members, _limits};
    Properties _properties;
    std::size_t _propertyBytes = 0;  ///< of the room and its members
    std::map<SessionId, Place> _places;
    std::map<std::string, double> _expectedUntil;
    int _lastActor = 0;
    std::deque<std::pair<int, std::string>> _formerActors;  ///< the numbers of who has left, with their users
    Door _door;
    double _emptyUntil = 0;
};

}  // namespace realtime
