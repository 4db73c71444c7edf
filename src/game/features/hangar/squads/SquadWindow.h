#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/squads/SquadTerms.h"
#include "game/features/squads/SquadView.h"

class GameData;
class InviteMessage;
class PhotonPlayerModel;
class PlayerView;
class ProfileInfo;
class SquadMenuBehaviour;
struct SquadInvite;
namespace engine {
class Input;
class Screen;
}  // namespace engine
namespace Novaru::ProjectLayer {
class ProjectData;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The hangar's panel for the player's squad: a row for each member, and the buttons of a captain or a member. It also
/// starts the squad facade, and shows its invitations and messages; those are in SquadWindowNews.cpp.
class SquadWindow : public engine::Component, public SquadView, public IStatusSource {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<SquadWindow> Instance;

    void Show();
    void Hide();
    bool Hidden() const { return !_wrapper->IsActive(); }
    /// True until the client has joined the squad's room.
    bool IsLoading() const { return _isLoading; }

    void OnAddPlayer(const Player& player) override;
    void OnRemovePlayer(const Player& player) override;
    void OnCaptainChanged(const Player& newCaptain) override;
    void OnPlayerUpdate(const Player& player) override;
    void Reset() override;

    std::vector<std::string> StatusLines() const override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void SetIsLoading(bool isLoading);
    void UpdateWindowVisible();
    void HideOnTouchOutsideBounds();
    engine::Ref<PlayerView> RowOf(int playerId) const;

    void OnLeaveButton();
    void OnAddPlayerButton();
    void OnReadyButton();
    void OnNotReadyButton();

    // ---- SquadWindowNews.cpp
    void ListenToSquads();
    bool AreSquadsOpen() const;
    void ShowStatusMarks();
    void OnPageChanged();
    void OnLanguageChanged();
    void OnSquadStateChanged();
    void OnMyPlayerChangeReadiness(bool isReady);
    engine::Flow ShowInvite(SquadInvite invite);
    void OnLeaveWithReasonMessage(LeaveReasons reason);
    void OnPlayerNotEnoughFuel(int playerID);
    void OnError(PhotonSquad::State state);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<engine::Input> _input;
    engine::Inject<engine::Screen> _screen;

    engine::Ref<engine::SceneObject> _wrapper, _windowCollider, _loadingIndicator;
    engine::Ref<ui::TextMesh> _squadNameText;
    engine::Ref<engine::SceneObject> _playersScrollContent, _playerAddView;
    engine::Template _playerPrefab;
    engine::Ref<engine::SceneObject> _dissolveButton, _leaveButton, _readyButton, _notReadyButton;
    engine::Ref<SquadMenuBehaviour> _contextMenu;
    engine::Ref<InviteMessage> _inviteMessage;
    engine::Ref<engine::SceneObject> _squadButton, _waitingNote;
    engine::OptionalRef<engine::SceneObject> _inSquadStatus, _notInSquadStatus;
    engine::Ref<ui::TextMesh> _readyCount;
    std::vector<engine::Ref<engine::SceneObject>> _changeVisibleOnReadiness;  // hidden while a member is ready
    ui::Color _nameColor{"squad"};
    int _ignoreTimeSecond = 300;  // which the button names

    std::vector<engine::Ref<PlayerView>> _playerViews;
    bool _isLoading = false, _ignoreInputThisFrame = false;
};
