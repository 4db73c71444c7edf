#pragma once
#include "game/features/squads/model/InviteController.h"
#include "game/features/squads/server/PlatoonRecords.h"
#include "game/features/squads/server/PlatoonRequests.h"

/// Sends, accepts and rejects invitations through the game server.
class HttpInviteController : public InviteController<SquadInvite> {
public:
    using Invite = SquadInvite;
    enum class Status { None, Accepting, Declining };

    explicit HttpInviteController(PlatoonRequests::Processor& networkProcessor) : _requests(networkProcessor) {}

    Status CurrentStatus() const { return _currentStatus; }

    void SendInvite(const SquadPlayerModel& player) override { SendToServer(player); }
    void AcceptInvite(const Invite& invite) override { AcceptInvite(invite, {}); }
    /// A failure is reported once the player has answered its message box.
    engine::Flow AcceptInvite(Invite invite, engine::Callback<bool> onResult);
    void DeclineInvite(const Invite& invite) override { DeclineInvites({invite}); }
    engine::Flow DeclineInvites(std::vector<Invite> invites);

private:
    engine::Flow SendToServer(SquadPlayerModel player);
    void OnAcceptFailed(const Invite& invite, const engine::Callback<bool>& onResult);

    PlatoonRequests _requests;
    Status _currentStatus = Status::None;
};
