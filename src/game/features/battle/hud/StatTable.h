#pragma once

#include "engine/sound/AudioClip.h"
#include "game/features/battle/core/Ranking.h"

class RespawnOffers;
class StatTableObserver;
class StatTableRows;
namespace ui {
class TextMesh;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// The window of the score table, which also shows how long the player waits for his respawn or for his exit, and the
/// battle's end. Its rows, its offers, its observing and its share button are components in `table/`.
class StatTable : public engine::Component {
public:
    enum class TableState { AfterDeath, Quit, BattleEnd, ExitWaiting, None };
    using Rows = Ranking::Rows;

    static void Show(const Ranking& ranking, TableState state);
    /// A dead player of a deathmatch cannot close it.
    static void Hide();
    /// Opens the table during play, or closes it if the player has opened it.
    static void ShowOrClose();
    static bool OnScreen() { return State() != TableState::None; }
    /// None while it is hidden.
    static TableState State() { return _instance ? _instance->_state : TableState::None; }
    /// The camera has left the body of the player who died, for whom the table comes in now.
    static void ComeInAfterDeath();
    /// The battle's rows have changed.
    static void RefreshIfShown();
    /// Highlights the row of the unit that the camera follows, and names its player.
    static void MarkWatched(int playerId, const std::string& playerName);
    /// Begins the countdown after which the player leaves the battle.
    static void OnExitToHangarClick();

protected:
    void OnWake() override;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void SetState(TableState state);
    void ShowWindow();
    void ShowEnd();
    void OnBattleEnd(int cause) { _endCause = cause; }
    void OnMyTankRespawned();
    void OnTroubleDisconnect();

    // ---- buttons
    void OnBackToGameClick() { Hide(); }
    void OnSettingsClick();
    void OnLeaveClick() { OnExitToHangarClick(); }
    /// The player stays in the battle after all.
    void QuitCancel();
    void OnEndClick();

    static inline engine::Ref<StatTable> _instance;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Ref<StatTableRows> _rows;
    engine::Ref<RespawnOffers> _offers;
    engine::Ref<StatTableObserver> _observer;
    engine::Ref<engine::SceneObject> _wrapper, _afterDeathPart, _quitPart, _waitingExitPart, _battleEndPart;
    engine::Ref<engine::SceneObject> _overTitle, _idleTitle;  // why the battle has ended
    Objects _objectsActivatedIfDeathmatch, _objectsActivatedIfTeamMode;
    engine::Ref<ui::TextMesh> _lblHeader, _vehInViewName, _counter, _exitCounter;
    engine::AudioClipPointer _winSound, _endSound;
    TableState _state = TableState::None;
    int _endCause = -1;  // an EndBattleCause
};
