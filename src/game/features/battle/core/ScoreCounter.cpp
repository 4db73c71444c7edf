#include "game/features/battle/core/ScoreCounter.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/project/ProjectData.h"
#include "realtime/Client.h"

using engine::On;

COMPONENT(ScoreCounter);

using StatisticKey = VehicleController::StatisticKey;

namespace {
constexpr float KILLS_INTERVAL = 1.5f;
/// The others' battles end at nearly the same moment as the own one, and their final tables take nothing that is late.
constexpr int LAST_SECONDS = 3;
/// Runs before the panels that show the figures.
constexpr int SCORE_PRIORITY = 2;
/// Runs before the row of a unit that leaves is deleted.
constexpr int ROW_PRIORITY = 1;
/// The limit for a bot's figures, since any player can write them into the room.
constexpr int MOST = 1'000'000'000;

/// Adds to what was published last, since the unit's row follows only when the server has confirmed that.
template <class Number> void Add(VehicleController& unit, StatisticKey key, Number amount) {
    if (!unit.IsMine()) return;
    Number total = amount;
    if (const realtime::Value* published = unit.Published(key)) {
        if (const int* whole = published->As<int>()) total = Number(engine::Clamp(*whole, -MOST, MOST)) + amount;
        if (const float* fraction = published->As<float>(); fraction && std::abs(*fraction) < float(MOST))
            total = Number(*fraction) + amount;
    }
    unit.SetCustomProperties(key, total);
}

bool IsScored() {
    using enum BattleController::GameMode;
    const auto battle = BattleController::Instance;
    return battle && (battle->BattleMode() == Team || battle->BattleMode() == Deathmatch);
}
}  // namespace

void ScoreCounter::OnWake() {
    _instance = this;
    ResetScores();
    SetTeamBattle(_projectData->IsTeamMode());
    SetPlace(LOST_OR_FLED);
    engine::CallRepeatedly(On<&ScoreCounter::PublishMyKills>(this), KILLS_INTERVAL, KILLS_INTERVAL);
    Dispatcher::Subscribe(EventId::ExperienceAcquired, On<&ScoreCounter::OnExperienceAcquired>(this), SCORE_PRIORITY);
    Dispatcher::Subscribe(EventId::TankOutOfTime, On<&ScoreCounter::OnTankOutOfTime>(this));
    Dispatcher::Subscribe(EventId::PlayerKickout, On<&ScoreCounter::OnPlayerKickout>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&ScoreCounter::OnTroubleDisconnect>(this));
    Dispatcher::Subscribe(EventId::PlayerFled, On<&ScoreCounter::OnPlayerFled>(this));

    _client->onJoinedRoom.Add(On<&ScoreCounter::TakeTeamScores>(this));
    _client->onRoomPropertiesUpdate.Add(On<&ScoreCounter::OnRoomPropertiesUpdate>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&ScoreCounter::ShowTeamScores>(this), SCORE_PRIORITY);
    Dispatcher::Subscribe(EventId::NowImMaster, On<&ScoreCounter::OnImMaster>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&ScoreCounter::OnUnitLeft>(this), ROW_PRIORITY);
}

void ScoreCounter::DeathInto(VehicleController& unit, int amount) {
    if (IsScored()) Add(unit, StatisticKey::Deaths, amount);
}

void ScoreCounter::KillInto(VehicleController& unit, int amount) {
    if (!_instance || &unit != BattleController::MyVehicle()) return Add(unit, StatisticKey::Kills, amount);
    ++_instance->_myKills;
    if (BattleController::TimeRemaining() <= LAST_SECONDS) _instance->PublishMyKills();
}

void ScoreCounter::ScoreInto(VehicleController& unit, float amount) {
    if (IsScored() && BattleController::MyVehicle() && amount != 0) Add(unit, StatisticKey::Score, amount);
}

void ScoreCounter::PublishMyKills() {
    VehicleController* own = BattleController::MyVehicle();
    if (own && _myKills > 0) Add(*own, StatisticKey::Kills, std::exchange(_myKills, 0));
}

void ScoreCounter::SettleMyRow() {
    VehicleController* own = BattleController::MyVehicle();
    if (!_instance || !own) return;
    _instance->PublishMyKills();
    const realtime::Value* published = own->Published(StatisticKey::Kills);
    if (const int* kills = published ? published->As<int>() : nullptr) own->Statistics().kills = *kills;
    own->Statistics().score = engine::ToInt(Exp());
    _instance->RecalcTeamScore(own->Statistics());
}

// ---- the teams

void ScoreCounter::OnScoreChanged(const PlayerStat& row) {
    if (_instance && _instance->_client->IsMasterClient()) _instance->RecalcTeamScore(row);
}

void ScoreCounter::TakeTeamScores() {
    const realtime::Value* published = _client->CurrentRoom()->CustomProperties().Find(RoomProperties::TEAM_SCORES);
    const auto scores = published ? TeamScores::From(*published) : std::nullopt;
    if (!scores) return;
    _teamScores = *scores;
    ShowTeamScores();
}

/// The master publishes its own count again, which replaces what another player may have written.
void ScoreCounter::OnRoomPropertiesUpdate(const realtime::Table& changes) {
    if (!changes.contains(RoomProperties::TEAM_SCORES)) return;
    if (_client->IsMasterClient()) PublishTeamScores();
    else TakeTeamScores();
}

/// The last master may have gone before he had counted everything.
void ScoreCounter::OnImMaster() {
    for (const auto& [playerId, row] : *BattleController::GameStat()) RecalcTeamScore(*row);
}

/// Every client counts the last score of a unit that leaves, since the master himself may be leaving. Units that are
/// removed because the own battle is over are skipped.
void ScoreCounter::OnUnitLeft(int playerId) {
    if (!_client->InRoom() || BattleController::IsBattleFinished()) return;
    if (const auto* row = BattleController::GameStat()->Find(playerId)) RecalcTeamScore(**row);
    _teamScores.Forget(playerId);
    PublishTeamScores();
}

void ScoreCounter::RecalcTeamScore(const PlayerStat& row) {
    _teamScores.Count(row);
    PublishTeamScores();
    ShowTeamScores();
}

void ScoreCounter::PublishTeamScores() {
    const auto room = _client->CurrentRoom();
    if (!room || !_client->IsMasterClient() || !*IsTeamBattle) return;
    const realtime::Value scores = _teamScores.ToValue();
    const realtime::Value* published = room->CustomProperties().Find(RoomProperties::TEAM_SCORES);
    if (!published || *published != scores) room->SetCustomProperties({{RoomProperties::TEAM_SCORES, scores}});
}

/// The scores of the moment at which the player's own battle ends also decide on his place, so they stay from then on.
void ScoreCounter::ShowTeamScores() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || !*IsTeamBattle || BattleController::IsBattleFinished()) return;
    SetTeamScores(float(_teamScores.Of(own->TeamId())), float(_teamScores.Of(1 - own->TeamId())));
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::TeamScoreChangedMessage{});
}

std::vector<std::string> ScoreCounter::StatusLines() const {
    if (!*IsTeamBattle) return {};
    return {fmt::format("teams: {}:{}", _teamScores.Of(0), _teamScores.Of(1))};
}

// ---- the end

void ScoreCounter::OnTankOutOfTime(int playerId) {
    const auto battle = IRunningBattle::Current;
    if (!battle) return;
    if (playerId == battle->OwnPlayerId()) {
        SetAccomplishedBattleStats();
        return;
    }
    // A bot that has made room for a player leaves him its place in the table, too.
    for (const PlayerStat& row : battle->Rows())
        if (row.playerId == playerId && !row.isBot) KeepRow(row);
}

/// A player who has come back under a new id replaces the row that he left before.
void ScoreCounter::KeepRow(const PlayerStat& row) {
    int key = row.playerId;
    for (const auto& [earlierKey, earlier] : _outOfTimeVehicles)
        if (earlier.profileId == row.profileId) key = earlierKey;
    _outOfTimeVehicles.Set(key, row);
}

void ScoreCounter::OnPlayerKickout(int playerId) {
    if (IRunningBattle::Current && playerId == IRunningBattle::Current->OwnPlayerId()) SetPlace(INACTIVE);
}

void ScoreCounter::OnTroubleDisconnect() {
    if (!SetAccomplishedBattleStats()) SetPlace(FAILED);
}

void ScoreCounter::OnPlayerFled() {
    if (!SetAccomplishedBattleStats()) SetPlace(LOST_OR_FLED);
}

/// Ranks the final table with those who have left. False unless the player has stayed to the end.
bool ScoreCounter::SetAccomplishedBattleStats() {
    const auto battle = IRunningBattle::Current;
    if (!battle || !battle->IsAccomplished() || !battle->DescribeOwnUnit()) return false;
    std::vector<PlayerStat> rows = battle->Rows();
    // A player whose time has run out may still be in the room, or be there again, and must not take two places.
    for (const auto& [id, row] : _outOfTimeVehicles)
        if (std::ranges::count(rows, row.profileId, &PlayerStat::profileId) == 0) rows.push_back(row);
    Rank(std::move(rows));
    return true;
}

const Ranking& ScoreCounter::AllVehiclesStatsSorted() {
    if (_instance->_finalTable.Size() == 0) _instance->Rank(IRunningBattle::Current->Rows());
    return _instance->_finalTable;
}

/// A player who was thrown out, or whose team has not won, gets no place.
void ScoreCounter::Rank(std::vector<PlayerStat> rows) {
    _finalTable = Ranking(std::move(rows));
    if (_finalTable.Size() > 1) SetEnoughPlayers();
    if (*MyVehicleRank == INACTIVE) return;
    const std::optional<int> place = _finalTable.PlaceOf(IRunningBattle::Current->OwnPlayerId());
    if (*IsTeamBattle && !IsTeamAhead()) SetPlace(LOST_OR_FLED);
    else if (place) SetPlace(*place);
}
