/*
 * Wraps each invitation step in a request to the game server and turns the answer into an event or
 * a message for the player. The two accepting and declining paths share _currentStatus, which
 * HttpPhotonSquadController reads before it withdraws from a platoon. Ignored players are kept
 * apart from that, in a local list that is neither sent nor consulted by the requests here.
 */
#include "game/features/squads/server/HttpInviteController.h"

#include "engine/async/UnixTime.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/squads/SquadNames.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;

engine::Flow HttpInviteController::SendInvite(PhotonPlayerModel player) {
    const auto answer = co_await _requests.Send("player/add", {{"playerId", std::to_string(player.ID)}});
    if (answer) {
        OnInviteSended.Raise(player);
        co_return Inform("lblSquadInviteSend", SquadNames::Plain(player));
    }
    Log::Error(fmt::format("Не смог пригласить игрока\n{}", engine::NameOf(answer.error().ServerError())));
    PlatoonRequests::TellRefusal(answer.error());
}

engine::Task<bool> HttpInviteController::AcceptInvite(Invite invite) {
    _currentStatus = Status::Accepting;
    // Resets the status on success as well as after a failure, where it stays Accepting until the
    // player has read the message.
    const engine::Finally isOver([this] { _currentStatus = Status::None; });
    const auto answer =
        co_await _requests.Send("player/accept/invite", {{"platoonId", std::to_string(invite.squadID)}});
    if (answer) {
        OnInviteAccepted.Raise(invite);
        co_return true;
    }
    Log::Error(fmt::format("Не смог принять приглашение\n{}", engine::NameOf(answer.error().ServerError())));
    co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("squadDissolvedText"));
    DeclineInvite(invite);
    co_return false;
}

engine::Flow HttpInviteController::DeclineInvites(std::vector<Invite> invites) {
    // All ids travel in one field as a JSON array, so squads 7 and 9 need a single request.
    engine::Json ids = engine::Json::Array();
    for (const Invite& invite : invites) ids.Add(invite.squadID);
    _currentStatus = Status::Declining;
    std::ignore = co_await _requests.Send("player/reject/invite", {{"platoonIds", ids.ToText()}});
    if (_currentStatus == Status::Declining) _currentStatus = Status::None;  // else an invitation is being accepted
}

// ---- ignored players

void HttpInviteController::IgnorePlayerInvites(const PhotonPlayerModel& player, int seconds) {
    // At Unix time 1000, 60 seconds give 1060; the player is ignored up to 1059 and heard again
    // from 1060.
    _ignoredInvites.push_back({player.ID, engine::UnixTime() + seconds});
}

bool HttpInviteController::IsInviteFromPlayerIgnored(const PhotonPlayerModel& player) {
    const auto entry = std::ranges::find(_ignoredInvites, player.ID, &IgnoredInvite::playerId);
    if (entry == _ignoredInvites.end()) return false;
    if (engine::UnixTime() < entry->unignoreTime) return true;
    // Once the lapsed entry is gone, the next call can find a later entry of the same player.
    _ignoredInvites.erase(entry);
    return false;
}
