#pragma once

#include "game/common/exchange/Services.h"
#include "game/features/battle/core/Ranking.h"
#include "game/features/report/BattleStanding.h"

class VehicleController;
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// The battle's score. Publishes the kills, deaths and score of the units that this client owns, keeps the two teams'
/// scores, and ranks the final table, which gives the player his place.
class ScoreCounter : public engine::Component, public BattleStanding {
public:
    // These do nothing for a unit that another client owns.
    static void DeathInto(VehicleController& unit, int amount);
    /// The player's own kills are published a little later, together.
    static void KillInto(VehicleController& unit, int amount);
    static void ScoreInto(VehicleController& unit, float amount);
    /// Brings the player's own row and his team's score up to date at once; they would follow a little later.
    static void SettleMyRow();

    /// Adds to a team's score. Nothing outside team mode, or before the own unit exists.
    static void RecalcTeamScore(int teamId, float delta);
    /// Takes both teams' scores from the units that are there. A player who joins late learns the others' scores before
    /// he knows which team is his own.
    static void AddUpTeamScores();

    /// The experience gained in this battle, which is the player's own score.
    static float Exp() { return _instance ? _instance->_earnedExperience : 0; }
    /// The table of the battle's end. Who has left is listed if the player has stayed to the end.
    static const Ranking& FinalTable();

protected:
    void OnWake() override;

private:
    void PublishMyKills();
    void OnExperienceAcquired(float amount) { _earnedExperience += amount; }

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
    int _myKills = 0;  // not published yet
    float _earnedExperience = 0;
    engine::OrderedMap<int, PlayerStat> _outOfTimeVehicles;  // the rows of players who have left
    Ranking _finalTable;
};
