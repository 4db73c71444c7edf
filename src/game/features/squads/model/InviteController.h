#pragma once
#include "engine/async/UnixTime.h"
#include "game/features/squads/model/SquadPlayerModel.h"

/// Raises the events of invitations, and knows whose invitations are ignored for the time being.
template <class InviteModel> class InviteController : public engine::Service {
public:
    using InviteAction = engine::Event<const InviteModel&>;

    virtual void DeclineInvite(const InviteModel& invite) = 0;
    virtual void SendInvite(const SquadPlayerModel& player) { OnInviteSended.Raise(player); }
    virtual void AcceptInvite(const InviteModel& invite) { OnInviteAccepted.Raise(invite); }
    void OnRecieveInvite(const InviteModel& invite) { OnInvitedToSquad.Raise(invite); }

    void IgnorePlayerInvites(const SquadPlayerModel& player, int seconds) {
        _ignoredInvites.push_back({player.ID, engine::UnixTime() + seconds});
    }

    /// Only the player's first entry counts; it is removed once it has lapsed.
    bool IsInviteFromPlayerIgnored(const SquadPlayerModel& player) {
        const auto entry = std::ranges::find(_ignoredInvites, player.ID, &IgnoredInvite::playerId);
        if (entry == _ignoredInvites.end()) return false;
        if (engine::UnixTime() < entry->unignoreTime) return true;
        _ignoredInvites.erase(entry);
        return false;
    }

    InviteAction OnInviteAccepted, OnInvitedToSquad;
    engine::Event<const SquadPlayerModel&> OnInviteSended;

private:
    struct IgnoredInvite {
        int playerId;
        std::int64_t unignoreTime;
    };

    std::vector<IgnoredInvite> _ignoredInvites;
};
