#pragma once
#include "engine/Engine.h"

/// How the player stands in the current battle, or stood in the last. The score table and the score counter derive
/// from it; the end report and the results window read it.
struct BattleStanding {
    // Values of MyVehicleRank that are no place.
    static constexpr int LOST_OR_FLED = 99;
    static constexpr int FAILED = 100;
    static constexpr int INACTIVE = 101;

    /// The battle's own mode: the player may have chosen another since, or a squad may have chosen it for him.
    static inline engine::PerRun<bool> IsTeamBattle;
    static inline engine::PerRun<int> MyVehicleRank;
    static inline engine::PerRun<bool> IsEnoughPlayers;
    static inline engine::PerRun<float> FriendTeamScore, EnemyTeamScore;

    static bool IsTeamAhead() { return *FriendTeamScore > *EnemyTeamScore; }
};
