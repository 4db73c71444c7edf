#pragma once

#include "game/common/exchange/Services.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/battle/core/Ranking.h"
#include "game/features/battle/core/TeamScores.h"
#include "game/features/report/BattleStanding.h"

class VehicleController;
namespace Novaru::ProjectLayer {
class ProjectData;
}
namespace realtime {
class Client;
}

/// The battle's score. Publishes the kills, deaths and score of the units that this client owns, and ranks the final
/// table, which gives the player his place. The two teams' scores belong to the room: the master counts them, and all
/// clients show what he has written there.
class ScoreCounter : public engine::Component, public BattleStanding, public IStatusSource {
public:
    // These do nothing for a unit that another client owns.
    static void DeathInto(VehicleController& unit, int amount);
    /// The player's own kills are published a little later, together.
    static void KillInto(VehicleController& unit, int amount);
    static void ScoreInto(VehicleController& unit, float amount);
    /// Updates the player's own row and his team's score now; otherwise they are updated a little later.
    static void SettleMyRow();

    /// Called when a unit's score has changed. The master adds the change to the team's score.
    static void OnScoreChanged(const PlayerStat& row);

    /// The experience gained in this battle, which is the player's own score.
    static float Exp() { return _instance ? _instance->_earnedExperience : 0; }
    /// The score table at the battle's end. Players who have left are listed only if the local player has stayed to the
    /// end.
    static const Ranking& AllVehiclesStatsSorted();

    /// In a team battle "teams: 85:185".
    std::vector<std::string> StatusLines() const override;

protected:
    void OnWake() override;

private:
    void PublishMyKills();
    void OnExperienceAcquired(float amount) { _earnedExperience += amount; }

    // ---- the teams
    void TakeTeamScores();
    void OnRoomPropertiesUpdate(const realtime::Table& changes);
    void OnImMaster();
    void OnUnitLeft(int playerId);
    void RecalcTeamScore(const PlayerStat& row);
    void PublishTeamScores();
    void ShowTeamScores();

    // ---- the end
    void OnTankOutOfTime(int playerId);
    void OnPlayerKickout(int playerId);
    void OnTroubleDisconnect();
    void OnPlayerFled();
    bool SetAccomplishedBattleStats();
    void KeepRow(const PlayerStat& row);
    void Rank(std::vector<PlayerStat> rows);

    static inline engine::Ref<ScoreCounter> _instance;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<realtime::Client> _client;
    TeamScores _teamScores;
    int _myKills = 0;  // not published yet
    float _earnedExperience = 0;
    engine::OrderedMap<int, PlayerStat> _outOfTimeVehicles;  // the rows of players who have left
    Ranking _finalTable;
};
