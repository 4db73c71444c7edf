/*
 * Drives the score table's window as a small state machine. Show() fills the rows and passes the
 * new state to SetState(), which switches on the one matching part and then the window itself.
 * After a death the window is held back until ComeInAfterDeath(), though the state already counts
 * as on screen. Static entry points work through the instance set on waking, and battle events and
 * buttons move the state onward, together with the respawn and exit countdowns of BattleRespawn.
 */
#include "game/features/battle/hud/StatTable.h"

#include "engine/interface/TextMesh.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/common/status/GameStage.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleRespawn.h"
#include "game/features/battle/core/Counter.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/table/RespawnOffers.h"
#include "game/features/battle/hud/table/StatTableObserver.h"
#include "game/features/battle/hud/table/StatTableRows.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/project/ProjectData.h"

using engine::On;

COMPONENT(StatTable, _rows, _offers, _observer, _wrapper, _afterDeathPart, _quitPart, _waitingExitPart, _battleEndPart,
          _overTitle, _idleTitle, _objectsActivatedIfDeathmatch, _objectsActivatedIfTeamMode, _lblHeader,
          _vehInViewName, _counter, _exitCounter, _winSound, _endSound, OnBackToGameClick, OnSettingsClick,
          OnLeaveClick, QuitCancel, OnEndClick);

namespace {
// State() gives None while there is no instance, so the condition can also be asked before a table
// exists.
const GameStage SCORE("score",
                      [](const engine::Container&) { return StatTable::State() == StatTable::TableState::BattleEnd; });

bool IsOwnUnitDead() { return BattleController::MyVehicle() && BattleController::MyVehicle()->IsDead(); }
bool IsTeamMode() { return BattleController::Instance->IsTeamMode(); }
}  // namespace

void StatTable::OnWake() {
    _instance = this;
    MiscTools::SetObjectsActivity(_objectsActivatedIfTeamMode, _projectData->IsTeamMode());
    MiscTools::SetObjectsActivity(_objectsActivatedIfDeathmatch, !_projectData->IsTeamMode());
    const BattleRespawn& waits = *BattleRespawn::Instance;
    waits.RespawnCounter().onCount.Add(On(this, [this](int left) { _counter->SetText(std::to_string(left)); }));
    waits.ExitCounter().onCount.Add(On(this, [this](int left) { _exitCounter->SetText(std::to_string(left)); }));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&StatTable::OnTroubleDisconnect>(this));
    Dispatcher::Subscribe(EventId::MyTankRespawned, On<&StatTable::OnMyTankRespawned>(this));
    // The cause that arrives here must be stored before Show() is called with BattleEnd, because
    // ShowEnd() picks its title from it.
    Dispatcher::Subscribe({EventId::BattleEnd, EventId::SquadBattleEnd}, On<&StatTable::OnBattleEnd>(this));
}

void StatTable::Show(const Ranking& ranking, TableState state) {
    if (!_instance) return;
    StatTable& table = *_instance;
    BattleSoundManager::PlayClick();
    // In a deathmatch a death does not interrupt the wait to leave; QuitCancel shows it.
    if (BattleRespawn::Instance->IsLeaving() && !IsTeamMode()) return;

    table._state = state;  // the rows read it
    table._lblHeader->SetText(Localizer::Instance->GetText(table._projectData->GameModeLocalizationKey()));
    table._rows->Fill(ranking);
    // SetState() follows the filling, so a window that opens here already has its rows and header.
    table.SetState(state);
    if (state == TableState::AfterDeath) table._offers->Open();
    if (state == TableState::BattleEnd) table.ShowEnd();
}

void StatTable::ShowEnd() {
    const int place = *BattleStanding::MyVehicleRank;
    // A pause that lasted too long takes precedence over idleness when the text is chosen. Either
    // one replaces the usual title, so exactly one of the two titles is active.
    const bool wasInactive = place == BattleStanding::INACTIVE,
               wasMinimized = _endCause == int(EndBattleCause::ApplicationPaused);
    _overTitle->SetActive(!wasInactive && !wasMinimized);
    _idleTitle->SetActive(wasInactive || wasMinimized);
    _idleTitle->Get<LabelLocalizationAgent>()->SetKey(wasMinimized ? "lblMinimizedTooLong" : "lblIdleTooLong");
    const bool hasPassedLessons = BattleTutorial::Instance && BattleTutorial::Instance->IsPassed();
    _overTitle->Get<LabelLocalizationAgent>()->SetKey(hasPassedLessons ? "lblLessonsPassed" : "lblBattleIsOver");
    _observer->ShowTable();
    // All of the team that is ahead have a place.
    const bool hasWon = *BattleStanding::IsTeamBattle ? place < BattleStanding::LOST_OR_FLED : place == 1;
    BattleSoundManager::PlaySimpleSound(hasWon ? _winSound : _endSound);
}

void StatTable::Hide() {
    // A table without an own unit also stays open, which covers the time before the unit exists.
    // Callers cannot rely on the window being closed afterwards.
    if (!OnScreen() || !BattleController::MyVehicle() || (IsOwnUnitDead() && !IsTeamMode())) return;
    BattleSoundManager::PlayClick();
    _instance->SetState(TableState::None);
}

void StatTable::ShowOrClose() {
    // Only a table in the Quit state is closed here. One that shows a death, a wait to leave or
    // the battle's end counts as on screen, so neither branch touches it.
    if (State() == TableState::Quit) Hide();
    else if (!OnScreen() && BattleController::PlayerInBattle()) Show(*BattleController::GameStat(), TableState::Quit);
}

void StatTable::RefreshIfShown() {
    // At the battle's end the rows keep the ranking that was given to Show(), whatever changes
    // later.
    if (OnScreen() && State() != TableState::BattleEnd) _instance->_rows->Fill(*BattleController::GameStat());
}

void StatTable::MarkWatched(int playerId, const std::string& playerName) {
    if (!_instance) return;
    _instance->_rows->Highlight(playerId);
    _instance->_vehInViewName->SetText(playerName);
}

void StatTable::SetState(TableState state) {
    _state = state;
    _afterDeathPart->SetActive(state == TableState::AfterDeath);
    _quitPart->SetActive(state == TableState::Quit);
    _waitingExitPart->SetActive(state == TableState::ExitWaiting);
    _battleEndPart->SetActive(state == TableState::BattleEnd);
    // For a death the window is not opened here, but one that is already open stays open and
    // changes its part. All other states, None included, apply to the window at once.
    if (state != TableState::AfterDeath || _wrapper->IsActive()) ShowWindow();
}

void StatTable::ShowWindow() {
    // Both lines derive from _state, so it must be set before this call. Listeners hear of the
    // change before the window itself switches.
    Dispatcher::Send(EventId::OnStatTableChangeVisibility, EventInfo_B(OnScreen()));
    _wrapper->SetActive(OnScreen());
}

void StatTable::ComeInAfterDeath() {
    if (State() == TableState::AfterDeath && !_instance->_wrapper->IsActive()) _instance->ShowWindow();
}

void StatTable::OnMyTankRespawned() {
    if (_state == TableState::BattleEnd) return;  // a round's respawn may come after the battle's end
    // In team mode a death during the wait to leave replaces that part of the window, and the
    // respawn brings it back here. If the player is not leaving, the respawn simply closes the
    // table.
    if (!BattleRespawn::Instance->IsLeaving()) Hide();
    else if (_state != TableState::ExitWaiting) Show(*BattleController::GameStat(), TableState::ExitWaiting);
}

void StatTable::OnTroubleDisconnect() {
    // Goes past Hide(), whose conditions would keep the table open for a dead player in a
    // deathmatch.
    if (OnScreen()) SetState(TableState::None);
}

// ---- the ways out

void StatTable::OnSettingsClick() {
    Hide();
    BattleSettings::SetActive(true);
}

void StatTable::OnExitToHangarClick() {
    if (BattleController::IsBattleFinished()) return;
    BattleController::Instance->Clock().HideProlongOffer();
    // The table is shown before Leave(), since in a deathmatch Show() returns early once the
    // player is leaving.
    Show(*BattleController::GameStat(), TableState::ExitWaiting);
    BattleRespawn::Instance->Leave();
}

void StatTable::QuitCancel() {
    // Staying comes first for the same reason: while IsLeaving() holds, Show() would refuse the
    // table of a dead player in a deathmatch.
    BattleRespawn::Instance->Stay();
    if (IsOwnUnitDead()) Show(*BattleController::GameStat(), TableState::AfterDeath);
    else Hide();
}

void StatTable::OnEndClick() {
    BattleSoundManager::PlayClick();
    // Only the window is switched off. The state remains BattleEnd, so State() and OnScreen()
    // answer as before while the exit runs.
    _wrapper->SetActive(false);
    BattleController::ExitToHangar(true, "no cause");
}
