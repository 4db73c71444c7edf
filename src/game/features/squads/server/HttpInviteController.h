#pragma once
#include "game/features/squads/server/PlatoonRecords.h"
#include "game/features/squads/server/PlatoonRequests.h"

/// Sends, accepts and rejects invitations through the game server, and knows whose invitations are ignored for the time
/// being.
class HttpInviteController : public engine::Service {
public:
    using Invite = SquadInvite;
    using InviteAction = engine::Event<const Invite&>;
    enum class Status { None, Accepting, Declining };

    explicit HttpInviteController(PlatoonRequests::Processor& networkProcessor) : _requests(networkProcessor) {}

    Status CurrentStatus() const { return _currentStatus; }

    engine::Flow SendInvite(PhotonPlayerModel player);
    /// Returns whether the player has joined. A failure is told first, and returned once he has read it.
    engine::Task<bool> AcceptInvite(Invite invite);
    void DeclineInvite(const Invite& invite) { DeclineInvites({invite}); }
    engine::Flow DeclineInvites(std::vector<Invite> invites);
    void OnRecieveInvite(const Invite& invite) { OnInvitedToSquad.Raise(invite); }

    void IgnorePlayerInvites(const PhotonPlayerModel& player, int seconds);
    /// Only the player's first entry counts; it is removed once it has lapsed.
    bool IsInviteFromPlayerIgnored(const PhotonPlayerModel& player);

    InviteAction OnInviteAccepted, OnInvitedToSquad;
    engine::Event<const PhotonPlayerModel&> OnInviteSended;

private:
    struct IgnoredInvite {
        int playerId;
        std::int64_t unignoreTime;  // Unix seconds
    };

    PlatoonRequests _requests;
    Status _currentStatus = Status::None;
    std::vector<IgnoredInvite> _ignoredInvites;
};
using InviteController = HttpInviteController;
