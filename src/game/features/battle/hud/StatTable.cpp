#include "game/features/battle/hud/StatTable.h"

#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/Counter.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"

COMPONENT(StatTable, _wrapper, _window, _afterDeathPart, _countdownPart, _roundPart, _counter, QuitCancel, _quitPart,
          _waitingExitPart, _battleEndPart, _exitCounter, OnBackToGameClick, OnEndClick);

namespace {
bool IsOwnUnitDead() { return BattleController::MyVehicle() && BattleController::MyVehicle()->IsDead(); }
}  // namespace

void StatTable::OnWake() {
    _instance = this;
    *MyVehicleRank = LOST_OR_FLED;
    _counter->OnStop.Add(engine::On<&StatTable::OnCountdownOver>(this));
    _exitCounter->OnStop.Add(engine::On<&StatTable::Flee>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, engine::On<&StatTable::OnTroubleDisconnect>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, engine::On<&StatTable::OnMyTankRespawned>(this));
    // The battle's end takes the place of an exit or a respawn that is being counted down.
    for (const EventId end : {EventId::BattleEnd, EventId::SquadBattleEnd})
        for (Counter* counter : {_counter.Get(), _exitCounter.Get()})
            Dispatcher::Subscribe(end, engine::On<&Counter::StopTimer>(counter));
}

void StatTable::Show(const Rows& statistics, TableState state) {
    if (!_instance) return;
    if (state == TableState::BattleEnd && statistics.size() >= 2) *IsEnoughPlayers = true;
    // A death does not interrupt the wait to leave; QuitCancel shows it.
    if (state == TableState::AfterDeath && State() == TableState::ExitWaiting) {
        if (BattleController::Instance->IsTeamMode()) BattleController::Instance->AfterCountdown();
        return;
    }
    _instance->onRefresh.Raise(statistics);
    _instance->Arrange(state);
}

void StatTable::Hide() {
    if (OnScreen() && !(IsOwnUnitDead() && !BattleController::Instance->IsTeamMode()))
        _instance->Arrange(TableState::None);
}

void StatTable::RefreshIfShown() {
    if (OnScreen() && State() != TableState::BattleEnd) _instance->onRefresh.Raise(*BattleController::GameStat());
}

void StatTable::Arrange(TableState state) {
    _state = state;
    _wrapper->SetActive(state != TableState::None);
    _afterDeathPart->SetActive(state == TableState::AfterDeath);
    _window->SetActive(state != TableState::AfterDeath);
    _quitPart->SetActive(state == TableState::Quit);
    _waitingExitPart->SetActive(state == TableState::ExitWaiting);
    _battleEndPart->SetActive(state == TableState::BattleEnd);
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(state != TableState::None));

    if (state == TableState::ExitWaiting) return BeginWaitingForExit();
    _exitCounter->StopTimer();
    if (state == TableState::AfterDeath) BeginWaitingForRespawn();
    else _counter->StopTimer();
}

void StatTable::BeginWaitingForRespawn() {
    const bool isTeamMode = BattleController::Instance->IsTeamMode();
    _roundPart->SetActive(isTeamMode);
    _countdownPart->SetActive(!isTeamMode);
    const int seconds = _gameData->rules.respawnTime - std::exchange(_respawnTimeCorrection, 0);
    if (isTeamMode) BattleController::Instance->AfterCountdown();
    // At least a second, so that the respawn cannot overtake the announcement of the death.
    else if (!_counter->IsActive()) _counter->StartTimer(std::max(seconds, 1));
}

void StatTable::BeginWaitingForExit() {
    const int remaining = BattleController::TimeRemaining(), wait = _gameData->rules.respawnTime;
    _exitCounter->StartTimer(remaining < 0 ? wait : std::min(remaining, wait));
}

void StatTable::QuitCancel() {
    _respawnTimeCorrection = _exitCounter->CountAtStart() - _exitCounter->CurrentCount();
    Arrange(IsOwnUnitDead() ? TableState::AfterDeath : TableState::None);
}

void StatTable::OnMyTankRespawned() {
    if (_state != TableState::ExitWaiting) Hide();
}

void StatTable::OnTroubleDisconnect() {
    if (OnScreen()) Arrange(TableState::None);
}

void StatTable::OnExitToHangarClick() {
    if (BattleController::IsBattleFinished()) return;
    BattleController::Instance->Clock().HideProlongOffer();
    Show(*BattleController::GameStat(), TableState::ExitWaiting);
}

void StatTable::Flee() {
    Dispatcher::Send(EventId::PlayerFled);
    _battleServer->EndBattle(Disconnect::BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
    BattleController::ExitToHangar(true, "no cause");
}

void StatTable::OnEndClick() {
    _wrapper->SetActive(false);
    BattleController::ExitToHangar(true, "no cause");
}
