#include "game/features/hangar/squads/SquadWindow.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/localization/Localizer.h"
#include "game/common/status/GameStage.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/leaderboards/AnimatedWindow.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/squads/InviteMessage.h"
#include "game/features/hangar/squads/PlayerView.h"
#include "game/features/hangar/squads/SquadMenuBehaviour.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/SquadNames.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(SquadWindow, _wrapper, _windowCollider, _loadingIndicator, _squadNameText, _playersScrollContent,
          _playerAddView, _playerPrefab, _dissolveButton, _leaveButton, _readyButton, _notReadyButton, _contextMenu,
          _inviteMessage, _squadButton, _waitingNote, _inSquadStatus, _notInSquadStatus, _readyCount,
          _changeVisibleOnReadiness, _nameColor, _ignoreTimeSecond, OnLeaveButton, OnAddPlayerButton, OnReadyButton,
          OnNotReadyButton);

namespace {
constexpr double SPINNER_DEGREES_PER_SECOND = -60;

const GameStage SQUAD("squad", [](const engine::Container&) {
    return SquadFacade::IsInSquadRoom() && SquadFacade::Players().size() > 1 && SquadFacade::IsAllPlayersReady();
});
}  // namespace

void SquadWindow::OnWake() {
    Instance = this;
    _wrapper->SetActive(false);
    _inviteMessage->Hide();
    ShowStatusMarks();
}

void SquadWindow::OnStart() {
    SquadFacade::Initialize(*_messageBrokerGlobal, *_profileInfo, *_networkProcessor);
    SquadFacade::SetSquadView(this);
    _squadButton->SetActive(AreSquadsOpen());
    ListenToSquads();
}

std::vector<std::string> SquadWindow::StatusLines() const {
    if (!SquadFacade::InSquad()) return {};
    const std::vector<Player> members = SquadFacade::Players();
    return {fmt::format("squad: members={} ready={}", members.size(),
                        std::ranges::count_if(members, &PhotonPlayerModel::IsReady))};
}

// ---- showing and hiding

void SquadWindow::Show() {
    _inviteMessage->Hide();
    if (GUIPager::ActivePageName() != GUIPager::MAIN_MENU) GUIPager::ToMainMenu();
    if (ScoresController::Instance) ScoresController::Instance->Window().Close();
    _isLoading = true;
    UpdateWindowVisible();
    _wrapper->SetActive(true);
    _squadButton->Get<ui::TouchItem>()->Guard();  // now it closes the window, which a double click does not mean
    _ignoreInputThisFrame = true;
}

void SquadWindow::Hide() {
    SetIsLoading(false);
    _contextMenu->HideContextMenu();
    _wrapper->SetActive(false);
}

void SquadWindow::OnFrame() {
    if (Hidden()) return;
    if (!_contextMenu->ContextMenu().IsShown() && HangarNavigation::TakeBackKey()) return Hide();
    HideOnTouchOutsideBounds();
    if (Hidden()) return;
    SetIsLoading(!SquadFacade::IsInSquadRoom());
    if (_isLoading)
        _loadingIndicator->SetAngles({0, 0, std::fmod(engine::Time().unscaled * SPINNER_DEGREES_PER_SECOND, 360)});
}

void SquadWindow::HideOnTouchOutsideBounds() {
    if (std::exchange(_ignoreInputThisFrame, false)) return;
    for (const engine::Touch& touch : _input->Touches()) {
        if (touch.phase != engine::Touch::Phase::Began) continue;
        if (_contextMenu->ContextMenu().IsShown() && _contextMenu->GetContextMenuRect().Holds(touch.position)) continue;
        const glm::vec2 point = _screen->ToInterface(touch.position);
        const bool isOnTile = ui::RectOf(*_squadButton).Holds(point);  // whose click closes the window
        if (!isOnTile && !ui::RectOf(*_windowCollider).Holds(point)) return Hide();
    }
}

void SquadWindow::SetIsLoading(bool isLoading) {
    if (std::exchange(_isLoading, isLoading) != isLoading) UpdateWindowVisible();
}

void SquadWindow::UpdateWindowVisible() {
    _loadingIndicator->SetActive(_isLoading);
    _squadNameText->Owner().SetActive(!_isLoading);
    _playersScrollContent->SetActive(!_isLoading);

    const bool showsCaptain = !_isLoading && SquadFacade::IsCaptain();
    const bool showsMember = !_isLoading && SquadFacade::InSquad() && !SquadFacade::IsCaptain();
    _dissolveButton->SetActive(showsCaptain);
    _playerAddView->SetActive(showsCaptain && std::ssize(_playerViews) < _gameData->SquadSettings.maxPlayers);
    _leaveButton->SetActive(showsMember);
    _readyButton->SetActive(showsMember && !SquadFacade::MyPlayer()->IsReady());
    _notReadyButton->SetActive(showsMember && SquadFacade::MyPlayer()->IsReady());
}

// ---- the rows

engine::Ref<PlayerView> SquadWindow::RowOf(int playerId) const {
    const auto row = std::ranges::find(_playerViews, playerId, [](const auto& view) { return view->GetPlayer()->ID; });
    return row == _playerViews.end() ? nullptr : *row;
}

void SquadWindow::OnAddPlayer(const Player& player) {
    _playerViews.emplace_back(_playerPrefab.CopyTo(*_playersScrollContent).Get<PlayerView>())->SetPlayer(player);
    UpdateWindowVisible();
    ShowStatusMarks();
}

void SquadWindow::OnRemovePlayer(const Player& player) {
    const engine::Ref<PlayerView> row = RowOf(player->ID);
    if (!row) return;
    std::erase(_playerViews, row);
    row->Owner().DestroyNow();
    UpdateWindowVisible();
    ShowStatusMarks();
}

void SquadWindow::Reset() {
    for (const auto& row : std::exchange(_playerViews, {})) row->Owner().DestroyNow();
    UpdateWindowVisible();
}

void SquadWindow::OnPlayerUpdate(const Player& player) {
    const engine::Ref<PlayerView> row = RowOf(player->ID);
    if (!row) return;
    row->SetPlayer(player);
    ShowStatusMarks();
    if (*player == *SquadFacade::Captain()) OnCaptainChanged(player);
}

void SquadWindow::OnCaptainChanged(const Player& newCaptain) {
    _squadNameText->SetText(Localizer::Instance->GetText("lblSquadName", SquadNames::Colored(*newCaptain, _nameColor)));
    for (const auto& row : _playerViews) row->SetIsCaptain(*row->GetPlayer() == *newCaptain);
}

// ---- the buttons

void SquadWindow::OnLeaveButton() {
    SquadFacade::LeaveSquad();
    Hide();
}

void SquadWindow::OnAddPlayerButton() { ChatManager::Instance->OnChatButtonClicked(); }

void SquadWindow::OnReadyButton() { SquadFacade::MyPlayer()->SetIsReady(true); }

void SquadWindow::OnNotReadyButton() { SquadFacade::MyPlayer()->SetIsReady(false); }
