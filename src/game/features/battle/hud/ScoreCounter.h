#pragma once

#include "game/common/exchange/Services.h"
#include "game/features/report/BattleStanding.h"

class VehicleController;

/// Publishes the kills, deaths and score of the units that this client owns, and keeps the two teams' scores.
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

protected:
    void OnWake() override;

private:
    void PublishMyKills();

    static inline engine::Ref<ScoreCounter> _instance;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    int _myKills = 0;  // not published yet
};
