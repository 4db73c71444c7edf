#pragma once

#include "game/common/exchange/Services.h"
#include "game/features/report/BattleStanding.h"

/// Keeps the two teams' scores.
class ScoreCounter : public engine::Component, public BattleStanding {
public:
    /// Adds to a team's score. Nothing outside team mode, or before the own unit exists.
    static void RecalcTeamScore(int teamId, float delta);

protected:
    void OnWake() override;

private:
    static inline engine::Ref<ScoreCounter> _instance;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
