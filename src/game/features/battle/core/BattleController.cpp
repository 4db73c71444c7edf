/*
 * Keeps the running battle's shared tables and the own unit's state in step with the events.
 * OnWake publishes the instance and subscribes; units then register through AddPlayer, and
 * SetMainVehicle marks the player's own. Its appearance starts the clock and the indicators, and
 * later joins and departures update tables, rows and indicators. Static methods that use Instance
 * directly must run between OnWake and OnDestroyed.
 */
#include "game/features/battle/core/BattleController.h"

#include "game/common/status/GameStage.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/marks/TankIndicators.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/sound/MusicBox.h"
#include "realtime/Client.h"

COMPONENT(BattleController, _clock, _multiplerGrenadeForceMedium);

namespace {
/// Runs before the handlers that show the battle's units.
constexpr int LEAVING_PRIORITY = 2;

// The stage is reached once the own unit exists and the splash screen is gone.
const GameStage BATTLE("battle", [](const engine::Container&) {
    return BattleController::MyVehicle() && !NovaruSplashScreen::IsShowed();
});
}  // namespace

void BattleController::OnWake() {
    // A second controller stays idle: it neither subscribes nor replaces the first.
    if (Instance) return;
    Instance = this;
    IRunningBattle::Current = this;
    _battleMode = _projectData->Mode();
    // Replaces the earlier lists with empty ones for both teams and for players without a team;
    // AddPlayer fills them again.
    _matchMaker->PlayersCountByTeams = {{GameManager::NO_TEAM, {}}, {0, {}}, {1, {}}};
    if (_gameData->rules.IsGoldRushEnabled) GoldRush::ActivateForBattle(Owner());

    Dispatcher::Subscribe(EventId::TroubleDisconnect, engine::On<&BattleController::OnTroubleDisconnect>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, engine::On<&BattleController::OnVehicleJoined>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, engine::On<&BattleController::OnVehicleLeft>(this),
                          LEAVING_PRIORITY);
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&BattleController::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::NowImMaster, engine::On<&BattleController::OnImMaster>(this));
}

void BattleController::OnDestroyed() {
    // A controller that OnWake turned away must not empty the tables of the one in use.
    if (Instance.Get() != this) return;
    Instance = nullptr;
    IRunningBattle::Current = nullptr;
    allVehicles.Change().clear();
    allTurrets.Change().clear();
    visibleEnemies.Change().clear();
    playersByTeams.Change().clear();
    battleInventory.Change().clear();
    MusicBox::FadeOut();
    GoldRush::Disactivate();
}

const TankData* BattleController::MyData() { return MyVehicle() ? &MyVehicle()->Data() : nullptr; }

// Null for an unknown id and also for an entry whose reference has become empty.
VehicleController* BattleController::FindVehicle(int playerId) {
    const auto* unit = allVehicles->Find(playerId);
    return unit ? unit->Get() : nullptr;
}

int BattleController::TimeRemaining() { return Instance->_clock->TimeRemaining(); }

float BattleController::TimeInBattleLocal() { return Instance->_clock->TimeInBattleLocal(); }

float BattleController::TimeInBattlePhoton() { return Instance->_clock->TimeInBattlePhoton(); }

std::optional<IRunningBattle::OwnUnit> BattleController::DescribeOwnUnit() const {
    if (!_myVehicle) return std::nullopt;
    return OwnUnit{_myVehicle->Odometer(), _myVehicle->Armor(), _myVehicle->Statistics()};
}

// Copies the rows, so later changes to the score do not reach the caller's list.
std::vector<PlayerStat> BattleController::Rows() const {
    std::vector<PlayerStat> rows;
    for (const auto& [playerId, row] : _gameStat) rows.push_back(*row);
    return rows;
}

std::vector<std::string> BattleController::StatusLines() const {
    std::int64_t kills = 0;
    // Sorts the rows by player id, whatever order the score table keeps.
    std::map<int, std::string> table;
    for (const auto& [playerId, row] : _gameStat) {
        kills += row->kills;
        // Player 3 with score 120, 2 kills and 1 death gives " 3=120/2/1". The leading space
        // separates the rows, so they are joined with nothing between.
        table[playerId] = fmt::format(" {}={}/{}/{}", playerId, row->score, row->kills, row->deaths);
    }
    return {fmt::format("battle: mode={} units={}", engine::NameOf(_battleMode), allVehicles->size()),
            fmt::format("soldiers: {}, kills: {}", allVehicles->size(), kills),
            fmt::format("table:{}", fmt::join(table | std::views::values, ""))};
}

bool BattleController::AddPlayer(VehicleController& unit) {
    const int playerId = unit.PlayerId();
    // Checked before anything is changed, so a refused unit leaves no trace in the team lists.
    if (FindVehicle(playerId)) return false;
    Instance->_matchMaker->Forget(playerId);
    Instance->_matchMaker->PlayersCountByTeams[unit.TeamId()].push_back(playerId);
    allVehicles.Change().Set(playerId, &unit);
    playersByTeams.Change()[unit.TeamId()].emplace_back(&unit);
    return true;
}

void BattleController::AddTurret(int viewId, BaseTurret& turret) { allTurrets.Change().Set(viewId, &turret); }

void BattleController::SetMainVehicle(VehicleController& unit) {
    BattleController& battle = *Instance;
    if (!battle._myVehicle) battle._myVehicle = &unit;
    battle._myPlayerId = unit.PlayerId();
    // From here on BattleClock may end the battle by time or offer to prolong it.
    battle._isPlayerInBattle = true;
    MusicBox::Play();
}

void BattleController::RememberBonus(Novaru::Core::Enums::BonusType type, int price) {
    Instance->_afterRespawnBonuses.push_back({type, price});
}

void BattleController::OnMainTankAppeared() {
    _myCreationTime = _client->Time();
    _isBattleAccomplished = false;
    // Until this call BattleClock adds no time, so waiting for the own unit costs the player
    // nothing.
    _clock->Begin();
    BattleGUI::SetStatusText("");
    ProfileInfo::SetWasInBattle(true);
    SpendDoubleExperience();
    if (auto* upgrades = _profileInfo->vehicleUpgrades.Find(_profileInfo->CurrentVehicle()))
        ++(*upgrades)->battlesCount;

    // The pool is filled before indicators are added. Units that joined before the own one were
    // passed over by OnVehicleJoined and get theirs in the loop below.
    TankIndicators::FillingPoolTankIndicator();
    for (const auto& [playerId, unit] : *allVehicles)
        if (unit && unit != _myVehicle) TankIndicators::AddIndicator(*unit);
}

// Takes the current vehicle off the double experience list, but not before the goToBattle tutorial
// is accomplished.
void BattleController::SpendDoubleExperience() {
    if (_profileInfo->IsTutorialAccomplished(Tutorials::goToBattle))
        std::erase(_profileInfo->doubleExpVehicles, _profileInfo->CurrentVehicle());
}

void BattleController::OnVehicleJoined(int playerId) {
    StatTable::RefreshIfShown();
    VehicleController* unit = FindVehicle(playerId);
    // Without an own unit no indicator is added yet; OnMainTankAppeared makes up for it.
    if (_myVehicle && unit && unit != _myVehicle.Get()) TankIndicators::AddIndicator(*unit);
}

void BattleController::OnVehicleLeft(int playerId) {
    // When this client has lost its connection or the battle is finished, the tables stay as they
    // are, and with them the rows of the score table.
    if (!_client->IsConnected() || _isBattleFinished || !allVehicles->contains(playerId)) return;
    // Fetched before the erase, after which the lookup would give null. The entry goes before
    // Explode, so that code run by the explosion no longer finds the unit by its id.
    VehicleController* unit = FindVehicle(playerId);
    allVehicles.Change().erase(playerId);
    _gameStat.erase(playerId);
    if (unit) unit->Explode();
    TankIndicators::RemoveIndicator(playerId);
    StatTable::RefreshIfShown();
}

void BattleController::OnImMaster() {
    // Limited to team mode, because in other modes AfterCountdown would respawn the own unit
    // merely because the master changed.
    if (_myVehicle && IsTeamMode()) AfterCountdown();
}

// In team mode it respawns nobody itself but leaves the next step to the listeners of
// onRoundCheckDue. In other modes a missing own unit makes it do nothing.
void BattleController::AfterCountdown() {
    if (IsTeamMode()) onRoundCheckDue.Raise();
    else if (_myVehicle) _myVehicle->MakeRespawn(false, true, false);
}
