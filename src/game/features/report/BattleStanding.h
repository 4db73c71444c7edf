#pragma once
#include "engine/core/PerRunOf.h"

/// How the player stands in the current battle, or stood in the last. The battle's ScoreCounter keeps it up to date;
/// the end report and the results window read it.
class BattleStanding {
public:
    // Values of MyVehicleRank that are no place.
    static constexpr int LOST_OR_FLED = 99;
    static constexpr int FAILED = 100;
    static constexpr int INACTIVE = 101;

    /// The battle's own mode: the player may have chosen another since, or a squad may have chosen it for him.
    static inline engine::PerRunOf<bool, BattleStanding> IsTeamBattle;
    static inline engine::PerRunOf<int, BattleStanding> MyVehicleRank;
    static inline engine::PerRunOf<bool, BattleStanding> IsEnoughPlayers;
    static inline engine::PerRunOf<float, BattleStanding> FriendTeamScore, EnemyTeamScore;

    static bool IsTeamAhead() { return *FriendTeamScore > *EnemyTeamScore; }
    /// Forgets the last battle's scores.
    static void ResetScores() {
        IsEnoughPlayers.Change() = false;
        SetTeamScores(0, 0);
    }

protected:
    static void SetTeamBattle(bool isTeamBattle) { IsTeamBattle.Change() = isTeamBattle; }
    static void SetPlace(int place) { MyVehicleRank.Change() = place; }
    static void SetEnoughPlayers() { IsEnoughPlayers.Change() = true; }
    static void SetTeamScores(float friends, float enemies) {
        FriendTeamScore.Change() = friends;
        EnemyTeamScore.Change() = enemies;
    }
};
