#pragma once

#include "game/features/report/BattleStanding.h"
#include "game/features/report/PlayerStat.h"

class Counter;
class GameData;
namespace Http {
class BattleServer;
}

/// The window of the score table, through which the player also waits for his respawn, waits to leave a battle and
/// sees its end.
class StatTable : public engine::Component, public BattleStanding {
public:
    enum class TableState { AfterDeath, Quit, BattleEnd, ExitWaiting, None };
    using Rows = engine::OrderedMap<int, std::shared_ptr<PlayerStat>>;

    /// Raised when the countdown after a death is over.
    static inline engine::PerRun<engine::Event<>> OnStopTimer;

    static void Show(const Rows& statistics, TableState state);
    /// A dead player of a deathmatch cannot close it.
    static void Hide();
    static bool OnScreen() { return State() != TableState::None; }
    /// None while it is hidden.
    static TableState State() { return _instance ? _instance->_state : TableState::None; }
    /// The battle's rows have changed.
    static void RefreshIfShown();
    /// Begins the countdown after which the player leaves the battle.
    static void OnExitToHangarClick();

    // ---- buttons
    void OnBackToGameClick() { Hide(); }
    /// The player stays in the battle after all.
    void QuitCancel();
    void OnEndClick();

    /// Raised with the rows that the table shall list, when it is shown and when they change.
    engine::Event<const Rows&> onRefresh;

protected:
    void OnWake() override;

private:
    void Arrange(TableState state);
    void BeginWaitingForRespawn();
    void BeginWaitingForExit();
    void OnCountdownOver() { OnStopTimer->Raise(); }
    void OnMyTankRespawned();
    void OnTroubleDisconnect();
    void Flee();

    static inline engine::Ref<StatTable> _instance;
    engine::Inject<GameData> _gameData;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Ref<engine::SceneObject> _wrapper, _window, _afterDeathPart, _countdownPart, _roundPart;
    engine::Ref<engine::SceneObject> _quitPart, _waitingExitPart, _battleEndPart;
    engine::Ref<Counter> _counter, _exitCounter;
    /// Seconds that were spent waiting to leave, and are taken off the next countdown after a death.
    int _respawnTimeCorrection = 0;
    TableState _state = TableState::None;
};
