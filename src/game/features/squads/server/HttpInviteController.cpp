#include "game/features/squads/server/HttpInviteController.h"

#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/squads/SquadNames.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Network::NetworkError;

void HttpInviteController::SendInvite(const SquadPlayerModel& player) {
    const auto onSent = [this, player] {
        InviteController::SendInvite(player);
        Inform("lblSquadInviteSend", SquadNames::Plain(player));
    };
    const auto onRefused = [](const NetworkError& error) {
        Log::Error(fmt::format("Не смог пригласить игрока\n{}", engine::NameOf(error.ServerError())));
        PlatoonRequests::TellRefusal(error);
    };
    _requests.Send("player/add", {{"playerId", std::to_string(player.ID)}}, On(this, onSent), On(this, onRefused));
}

void HttpInviteController::AcceptInvite(const Invite& invite, const engine::Callback<bool>& onResult) {
    const auto onAccepted = [this, invite, onResult] {
        InviteController::AcceptInvite(invite);
        onResult(true);
        _currentStatus = Status::None;
    };
    const auto onRefused = [this, invite, onResult](const NetworkError& error) {
        OnAcceptFailed(invite, onResult);
        Log::Error(fmt::format("Не смог принять приглашение\n{}", engine::NameOf(error.ServerError())));
    };
    _currentStatus = Status::Accepting;
    _requests.Send("player/accept/invite", {{"platoonId", std::to_string(invite.squadID)}}, On(this, onAccepted),
                   On(this, onRefused));
}

void HttpInviteController::OnAcceptFailed(const Invite& invite, const engine::Callback<bool>& onResult) {
    const auto onAnswer = [this, invite, onResult] {
        DeclineInvite(invite);
        onResult(false);
        _currentStatus = Status::None;
    };
    MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText("squadDissolvedText"), On(this, onAnswer));
}

void HttpInviteController::DeclineInvites(const std::vector<Invite>& invites) {
    engine::Json ids = engine::Json::Array();
    for (const Invite& invite : invites) ids.Add(invite.squadID);
    const auto onDone = On(this, [this] {
        if (_currentStatus == Status::Declining) _currentStatus = Status::None;  // or an acceptance is under way
    });
    _currentStatus = Status::Declining;
    _requests.Send("player/reject/invite", {{"platoonIds", ids.ToText()}}, onDone, onDone);
}
