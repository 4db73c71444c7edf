#pragma once
#include "engine/Engine.h"

class GameData;

/// The statistics of the player's battles. They outlive the battle scene, whose BattleStatisticsManager counts them.
class BattleStatistics {
public:
    using Statistics = engine::OrderedMap<std::string, std::int64_t>;

    /// The statistics of the current battle, or of the last.
    static engine::PerRun<Statistics> BattleStats;
    /// The player has killed the last offender in this battle.
    static inline engine::PerRun<bool> isRevengeDone;

    /// The totals of all battles, which are saved with the profile.
    static Statistics& OverallBattleStats();
    /// Adds the last battle to the totals, unless it has been added.
    static void CalcOverallBattleStatistics();
    /// Replaces the totals; a text that is not a JSON object is ignored.
    static void SetOverallBattleStatsDictionary(std::string_view json);
    static std::string OverallBattleStatsAsJson();
    /// A total as the player reads it, or the text for "no data".
    static std::string GetOverallBattleStatStringSafely(std::string_view key, const GameData& gameData);
    static std::int64_t BattlesCount();

protected:
    static void BeginBattle();

private:
    static inline engine::PerRun<bool> _isInTotals;
};
