/*
 * Takes the own player out of a battle. EndBattle closes it for a cause: it announces the end,
 * disconnects and has ShowFinalTable called back, which reports the normal end to the game server.
 * ExitToHangar leaves for the hangar through LeaveScene, after a disconnect if the client is still
 * connected. OnTroubleDisconnect shows a message whose callback, FailureQuit, reports the failure
 * and goes on to ExitToHangar. EndBattle and ExitToHangar work on Instance, so they need a battle
 * to exist.
 */
#include "game/common/data/EnumExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/IAlerts.h"
#include "realtime/Client.h"

using Disconnect::BattleConnectManager;
using Target = Dispatcher::EventTargetType;

namespace {
/// A player who leaves this close to his battle's end has still stayed for it.
constexpr double ACCOMPLISHED_TOLERANCE = 0.1;
}  // namespace

void BattleController::EndBattle(EndBattleCause cause) {
    // A battle ends once: the first cause stands, and a later call changes nothing.
    if (IsBattleFinished()) return;
    BattleController& battle = *Instance;
    BattleKills::Settle();
    if (battle._myVehicle) battle._myVehicle->SetIsAvailable(false);
    // Both flags are set before the disconnect below, so that whatever reacts to it finds a player
    // who has left on purpose.
    battle._isPlayerInBattle = false;
    battle._isNormalDisconnect = true;
    BattleStatistics::Set("PhotonDisconnect", 0);
    battle._clock->HideProlongOffer();

    // Comes before the disconnect, because the events for Target::ToAll need the connection to
    // reach the other players.
    battle.AnnounceEnd(cause);
    BattleStatisticsManager::SetOtherBattleStats();
    battle.SpendDoubleExperience();
    BattleConnectManager::Instance->ForcedDisconnect(EnumExtensions::ToFriendlyString(cause), true,
                                                     engine::On<&BattleController::ShowFinalTable>(&battle));
}

void BattleController::AnnounceEnd(EndBattleCause cause) {
    const EventInfo_I me(_myPlayerId);
    if (cause == EndBattleCause::Inactivity) {
        Dispatcher::Send(EventId::PlayerKickout, me, Target::ToAll);
        Dispatcher::Send(EventId::HideEnemy, me);
    } else if (cause == EndBattleCause::Timeouted) {
        _isBattleAccomplished = true;
        Dispatcher::Send(EventId::TankOutOfTime, me, Target::ToAll);
    }
    // Set before the end events, so that their handlers already see a finished battle.
    _isBattleFinished = true;
    const EventInfo_I end{int(cause)};
    // One of the two events is sent, never both. A listener that needs the end of every battle
    // must subscribe to both, as BattleRespawn does.
    if (SquadFacade::InSquad()) Dispatcher::Send(EventId::SquadBattleEnd, end);
    else Dispatcher::Send(EventId::BattleEnd, end);
}

void BattleController::ShowFinalTable() {
    StatTable::Show(ScoreCounter::AllVehiclesStatsSorted(), StatTable::TableState::BattleEnd);
    _battleServer->EndBattle(BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
    onFinalTableShown.Raise();
}

void BattleController::ExitToHangar(bool isNormalExit, const std::string& cause) {
    BattleController& battle = *Instance;
    battle._clock->Stop();
    BattleStatisticsManager::SetOtherBattleStats();
    Dispatcher::Send(EventId::OnExitToHangar);
    battle._isNormalDisconnect = isNormalExit;

    const realtime::Client& client = *battle._client;
    // The leaving master writes his id while he is still in the room; after the disconnect he
    // could not.
    if (isNormalExit && client.InRoom() && client.IsMasterClient())
        client.CurrentRoom()->SetCustomProperties({{RoomProperties::LEAVING_MASTER, battle._myPlayerId}});
    // Without a connection there is no disconnect to wait for, so the scene is left at once.
    if (!client.IsConnected()) return battle.LeaveScene();
    BattleConnectManager::Instance->ForcedDisconnect(cause, isNormalExit,
                                                     engine::On<&BattleController::LeaveScene>(&battle));
}

void BattleController::LeaveScene() {
    // If his unit was created at 1000 and the battle lasts 300, leaving at 1299.95 counts as
    // accomplished and leaving at 1299.5 does not. Without an own vehicle it never counts.
    _isBattleAccomplished =
        _myVehicle && _client->Time() >= _myCreationTime + _clock->BattleDuration() - ACCOMPLISHED_TOLERANCE;
    GameManager::ReturnToHangar();
}

void BattleController::OnTroubleDisconnect() {
    _isPlayerInBattle = false;
    IAlerts::Current().ShowMessage(Novaru::MessageBox::MessageBoxType::Info,
                                   Localizer::Instance->GetText("PhotonDisconnect"),
                                   engine::On<&BattleController::FailureQuit>(this));
}

void BattleController::FailureQuit() {
    // ExitToHangar does this too, but only after the report to the game server on the next line.
    BattleStatisticsManager::SetOtherBattleStats();
    _battleServer->EndBattle(BattleConnectManager::FAILURE_DISCONNECT_CAUSE);
    ExitToHangar(false, "no cause");
}
