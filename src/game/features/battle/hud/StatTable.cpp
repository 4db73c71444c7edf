#include "game/features/battle/hud/StatTable.h"

#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/Counter.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"

COMPONENT(StatTable, _wrapper, _quitPart, _waitingExitPart, _battleEndPart, _exitCounter, OnBackToGameClick,
          OnEndClick);

void StatTable::OnWake() {
    _instance = this;
    *MyVehicleRank = LOST_OR_FLED;
    _exitCounter->OnStop.Add(engine::On<&StatTable::Flee>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, engine::On<&StatTable::OnBackToGameClick>(this));
    // The battle's end takes the place of an exit that is being counted down.
    for (const EventId end : {EventId::BattleEnd, EventId::SquadBattleEnd})
        Dispatcher::Subscribe(end, engine::On<&Counter::StopTimer>(_exitCounter.Get()));
}

void StatTable::Show(const Rows& statistics, TableState state) {
    if (!_instance) return;
    if (state == TableState::BattleEnd && statistics.size() >= 2) *IsEnoughPlayers = true;
    _instance->onRefresh.Raise(statistics);
    _instance->Arrange(state);
}

void StatTable::Hide() {
    if (OnScreen()) _instance->Arrange(TableState::None);
}

void StatTable::RefreshIfShown() {
    if (OnScreen() && State() != TableState::BattleEnd) _instance->onRefresh.Raise(*BattleController::GameStat());
}

void StatTable::Arrange(TableState state) {
    _state = state;
    _wrapper->SetActive(state != TableState::None);
    _quitPart->SetActive(state == TableState::Quit);
    _waitingExitPart->SetActive(state == TableState::ExitWaiting);
    _battleEndPart->SetActive(state == TableState::BattleEnd);
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(state != TableState::None));

    if (state != TableState::ExitWaiting) return _exitCounter->StopTimer();
    const int remaining = BattleController::TimeRemaining(), wait = _gameData->rules.respawnTime;
    _exitCounter->StartTimer(remaining < 0 ? wait : std::min(remaining, wait));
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
