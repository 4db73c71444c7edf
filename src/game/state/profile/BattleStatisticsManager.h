#pragma once
#include "engine/Engine.h"

/// The figures of the player's battles.
class BattleStatisticsManager {
public:
    using Statistics = engine::OrderedMap<std::string, std::int64_t>;

    /// Those of the last battle; one that is not named is 0.
    static inline engine::PerRun<Statistics> BattleStats;

    /// The totals of all battles, which travel with the profile.
    static Statistics& OverallBattleStats();
    /// Replaces them; a text that is no JSON object changes nothing.
    static void SetOverallBattleStatsDictionary(std::string_view json);
    static std::string OverallBattleStatsAsJson();
    static std::int64_t BattlesCount();
};
