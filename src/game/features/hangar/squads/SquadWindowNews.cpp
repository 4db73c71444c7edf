// How the squad window follows the facade and the hangar: the tile, invitations, readiness and messages.
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/squads/InviteMessage.h"
#include "game/features/hangar/squads/PlayerView.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/SquadNames.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/features/squads/server/HttpInviteController.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;

void SquadWindow::ListenToSquads() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(On<&SquadWindow::OnLanguageChanged>(this));
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&SquadWindow::OnPageChanged>(this));
    SquadFacade::OnStateChanged->Add(On<&SquadWindow::OnSquadStateChanged>(this));
    SquadFacade::OnInvitedToSquad->Add(On<&SquadWindow::ShowInvite>(this));
    SquadFacade::OnLeaveWithReason->Add(On<&SquadWindow::OnLeaveWithReasonMessage>(this));
    SquadFacade::OnPlayerNotEnoughFuel->Add(On<&SquadWindow::OnPlayerNotEnoughFuel>(this));
    SquadFacade::SquadController->OnPlayerLost.Add(
        On(this, [](const Player& member) { Inform("squadMemberLost", SquadNames::Plain(*member)); }));
    SquadFacade::OnError->Add(On<&SquadWindow::OnError>(this));
    SquadFacade::OnCreationFailed->Add(On<&SquadWindow::Hide>(this));
    SquadFacade::MyPlayer()->ReadinessChangedEvent.Add(On<&SquadWindow::OnMyPlayerChangeReadiness>(this));
}

// ---- the hangar

bool SquadWindow::AreSquadsOpen() const {
    const SquadParameters& rules = _gameData->SquadSettings;
    return rules.isEnabled && _profileInfo->Level() >= rules.playerLevel;
}

void SquadWindow::ShowStatusMarks() {
    if (_inSquadStatus) _inSquadStatus->SetActive(SquadFacade::InSquad());
    if (_notInSquadStatus) _notInSquadStatus->SetActive(!SquadFacade::InSquad());
    const auto ready = std::ranges::count_if(_playerViews, [](const auto& row) { return row->GetPlayer()->IsReady(); });
    _readyCount->SetText(fmt::format("{}/{}", ready, _playerViews.size()));
}

/// The tile is a part of the main menu, which the pager shows and hides. So it also stays where it is while the player
/// is asked whether to quit, which is a page of its own over the main menu.
void SquadWindow::OnPageChanged() {
    if (AreSquadsOpen()) _squadButton->SetActive(true);
    Hide();
}

void SquadWindow::OnLanguageChanged() {
    if (SquadFacade::InSquad()) OnCaptainChanged(SquadFacade::Captain());
}

void SquadWindow::OnSquadStateChanged() {
    const bool isInSquad = SquadFacade::InSquad();
    if (isInSquad) {
        _projectData->SetMode(Novaru::Core::Enums::GameMode::Team);
        _inviteMessage->Hide();
    } else {
        OnMyPlayerChangeReadiness(false);
        Hide();
    }
    if (MapFramesCreator::Instance) MapFramesCreator::Instance->SetGameModePanelVisible(!isInSquad);
    ShowStatusMarks();
}

/// The objects are touched only on a change, since a tutorial hides them, too.
void SquadWindow::OnMyPlayerChangeReadiness(bool isReady) {
    UpdateWindowVisible();
    if (SquadFacade::IsCaptain() || isReady == _waitingNote->IsActive()) return;
    for (const auto& object : _changeVisibleOnReadiness) object->SetActive(!isReady);
    _waitingNote->SetActive(isReady);
}

// ---- invitations

engine::Flow SquadWindow::ShowInvite(SquadInvite invite) {
    using enum InviteMessage::Answer;
    HttpInviteController& invites = *SquadFacade::InviteController;
    if (SquadFacade::InSquad() || invites.IsInviteFromPlayerIgnored(*invite.fromPlayer)) co_return;
    const auto answer = co_await _inviteMessage->Ask(SquadNames::Colored(*invite.fromPlayer, _nameColor));
    if (answer == IGNORE) co_return invites.IgnorePlayerInvites(*invite.fromPlayer, _ignoreTimeSecond);
    if (answer == NO) co_return invites.DeclineInvite(invite);

    const bool isAccepted = co_await invites.AcceptInvite(invite);
    if (isAccepted && SquadFacade::InSquad()) Show();
    else Hide();
}

// ---- messages

void SquadWindow::OnLeaveWithReasonMessage(LeaveReasons reason) {
    switch (reason) {
        case LeaveReasons::Kicked: return Inform("squadOnKickMessage");
        case LeaveReasons::Dissolved: return Inform("squadDissolvedText");
        case LeaveReasons::Declined:
        case LeaveReasons::SquadPreparingToBattle: return Inform("squadInBattle");
        case LeaveReasons::EthernetFailed: return Inform("PhotonDisconnect");
        case LeaveReasons::GameClosed: return Inform("squadLeftWithGame");
    }
}

void SquadWindow::OnPlayerNotEnoughFuel(int playerID) {
    const Player member = SquadFacade::GetPlayerByID(playerID);
    if (!member) return;
    Inform("squadNotEnoughFuel", SquadNames::Plain(*member));
    Novaru::Core::Analysis::Log::Error("У игрока во взводе не хватает топлива");
}

void SquadWindow::OnError(PhotonSquad::State state) {
    if (state == PhotonSquad::State::InSquadState) Hide();
}
