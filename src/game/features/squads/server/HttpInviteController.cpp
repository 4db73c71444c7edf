#include "game/features/squads/server/HttpInviteController.h"

#include "engine/async/UnixTime.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/squads/SquadNames.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using engine::On;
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

engine::Flow HttpInviteController::AcceptInvite(Invite invite, engine::Callback<bool> onResult) {
    _currentStatus = Status::Accepting;
    const auto answer =
        co_await _requests.Send("player/accept/invite", {{"platoonId", std::to_string(invite.squadID)}});
    if (!answer) {
        OnAcceptFailed(invite, onResult);
        co_return Log::Error(
            fmt::format("Не смог принять приглашение\n{}", engine::NameOf(answer.error().ServerError())));
    }
    OnInviteAccepted.Raise(invite);
    onResult(true);
    _currentStatus = Status::None;
}

void HttpInviteController::OnAcceptFailed(const Invite& invite, const engine::Callback<bool>& onResult) {
    const auto onAnswer = [this, invite, onResult] {
        DeclineInvite(invite);
        onResult(false);
        _currentStatus = Status::None;
    };
    MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText("squadDissolvedText"), On(this, onAnswer));
}

engine::Flow HttpInviteController::DeclineInvites(std::vector<Invite> invites) {
    engine::Json ids = engine::Json::Array();
    for (const Invite& invite : invites) ids.Add(invite.squadID);
    _currentStatus = Status::Declining;
    co_await _requests.Send("player/reject/invite", {{"platoonIds", ids.ToText()}});
    if (_currentStatus == Status::Declining) _currentStatus = Status::None;  // else an invitation is being accepted
}

// ---- ignored players

void HttpInviteController::IgnorePlayerInvites(const PhotonPlayerModel& player, int seconds) {
    _ignoredInvites.push_back({player.ID, engine::UnixTime() + seconds});
}

bool HttpInviteController::IsInviteFromPlayerIgnored(const PhotonPlayerModel& player) {
    const auto entry = std::ranges::find(_ignoredInvites, player.ID, &IgnoredInvite::playerId);
    if (entry == _ignoredInvites.end()) return false;
    if (engine::UnixTime() < entry->unignoreTime) return true;
    _ignoredInvites.erase(entry);
    return false;
}
