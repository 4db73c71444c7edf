/*
 * Runs the own player's two countdowns and decides which of them gives way. Begin starts the one
 * to the respawn, which ends in BattleController::AfterCountdown; Leave stops it and starts the
 * one to the exit, which ends in Flee. Stay cancels the exit and, for a dead player, calls Begin
 * again with the time that he has already waited taken off.
 */
#include "game/features/battle/core/BattleRespawn.h"

#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/core/Counter.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileTools.h"

using engine::On;
using namespace Novaru::Core::Prices::Common;

COMPONENT(BattleRespawn, _counter, _exitCounter);

void BattleRespawn::OnWake() {
    _counter->OnStop.Add(On<&BattleRespawn::OnStopTimer>(this));
    _exitCounter->OnStop.Add(On<&BattleRespawn::Flee>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, On<&BattleRespawn::OnMyTankRespawned>(this));
    // The battle's end takes the place of an exit or a respawn that is being counted down.
    Dispatcher::Subscribe({EventId::TroubleDisconnect, EventId::BattleEnd, EventId::SquadBattleEnd},
                          On<&BattleRespawn::StopCounters>(this));
}

void BattleRespawn::StopCounters() {
    _counter->StopTimer();
    _exitCounter->StopTimer();
}

// ---- the respawn

void BattleRespawn::Begin() {
    const bool isTeamMode = BattleController::Instance->IsTeamMode();
    if (IsLeaving() && !isTeamMode) {
        _exitCountAtDeath = _exitCounter->CurrentCount();
        return;
    }
    // The exchange uses the correction up, so it shortens one respawn only. With a respawn time of
    // 10 and 4 seconds waited, 6 are left; with all 10 waited, the minimum below still makes it 1.
    const int seconds = _gameData->rules.respawnTime - std::exchange(_respawnTimeCorrection, 0);
    if (isTeamMode) BattleController::Instance->AfterCountdown();
    // At least a second, so that the respawn cannot overtake the announcement of the death.
    else if (!IsCounting()) _counter->StartTimer(std::max(seconds, 1));
}

bool BattleRespawn::IsCounting() const { return _counter->IsActive(); }

void BattleRespawn::OnStopTimer() { BattleController::Instance->AfterCountdown(); }

void BattleRespawn::OnMyTankRespawned() { _counter->StopTimer(); }

bool BattleRespawn::IsHastenFree() const {
    return _profileInfo->IsPlayerVIP() || MiscTools::CheckNewbieSandBox(*_gameData, *_profileInfo);
}

bool BattleRespawn::CanHasten() const {
    return IsHastenFree() || _profileInfo->CanBuy(Price(_gameData->rules.hastenPrice, PriceCurrency::Gold));
}

void BattleRespawn::Hasten() {
    // Checked before the payment, so that no gold is spent without a countdown to end.
    if (!IsCounting()) return;
    if (!IsHastenFree() && !BattleWallet::Instance->SpendGold(_gameData->rules.hastenPrice)) return;
    // Raises the counter's OnStop, so a hastened respawn takes the same path as one that was
    // waited for.
    _counter->MoveToEnd();
    _battleServer->BuyHastenRespawn();
}

// ---- leaving

bool BattleRespawn::IsLeaving() const { return _exitCounter->IsActive(); }

/// The tutorial battle has no end, and so a negative time left.
void BattleRespawn::Leave() {
    // A dead player who is leaving must not respawn in the meantime.
    _counter->StopTimer();
    const int remaining = BattleController::TimeRemaining(), seconds = _gameData->rules.respawnTime;
    if (IsLeaving()) return;
    // The exit lasts no longer than the battle: with a respawn time of 10 and 4 seconds remaining
    // it counts from 4.
    _exitCounter->StartTimer(remaining < 0 ? seconds : std::min(remaining, seconds));
    _exitCountAtDeath = _exitCounter->CountAtStart();
}

void BattleRespawn::Stay() {
    // If the exit countdown stood at 8 when he died and stands at 5 now, he has waited 3 seconds.
    const int waited = _exitCountAtDeath - _exitCounter->CurrentCount();
    // Has to come before Begin, which starts no respawn in a deathmatch while the exit is being
    // counted.
    _exitCounter->StopTimer();
    // A living player gets no correction, which would otherwise shorten his next respawn.
    if (!BattleController::MyVehicle() || !BattleController::MyVehicle()->IsDead()) return;
    _respawnTimeCorrection = waited;
    Begin();
}

void BattleRespawn::Flee() {
    // The kills are settled and the end is reported before ExitToHangar, which disconnects.
    BattleKills::Settle();
    Dispatcher::Send(EventId::PlayerFled);
    _battleServer->EndBattle(Disconnect::BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
    BattleController::ExitToHangar(true, "no cause");
}
