#pragma once
#include "realtime/rooms/Properties.h"
#include "realtime/rooms/RoomOutlet.h"

namespace realtime {

/// A player in a room, as the server knows him.
struct Member {
    int actor = 0;
    SessionId session = 0;
    std::string userId;
    Properties properties;
    std::string sessionToken{};  ///< of the game server; each of a user's devices has its own
};

/// The players of one room in the order in which they came, and the ways to reach them.
class Members {
public:
    static constexpr int NOBODY = 0;

    explicit Members(RoomOutlet& outlet) : _outlet(outlet) {}

    Member* WithSession(SessionId session) { return FindBy(&Member::session, session); }
    Member* WithActor(int actor) { return FindBy(&Member::actor, actor); }
    Member* WithUser(const std::string& userId) { return userId.empty() ? nullptr : FindBy(&Member::userId, userId); }

    void Send(const Member& to, const SharedBytes& message) const { _outlet.SendToMatch(to.session, message); }
    void Broadcast(const SharedBytes& message, int except = NOBODY) const;
    /// Sends an event to the receivers that its sender's request names.
    void Relay(const Member& sender, const Parameters& request, const SharedBytes& event) const;
    /// The users to whom alone the request sends its event; empty if it names nobody.
    std::vector<std::string> UsersNamedBy(const Parameters& request) const;

    std::vector<Member> all;
    int master = NOBODY;

private:
    template <class T> Member* FindBy(T Member::* field, const T& wanted) {
        const auto found = std::ranges::find(all, wanted, field);
        return found == all.end() ? nullptr : &*found;
    }

    RoomOutlet& _outlet;
};

}  // namespace realtime
