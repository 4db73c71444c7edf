#pragma once
#include "engine/Engine.h"

/// The statistics of the player's battles.
class BattleStatisticsManager {
public:
    using Statistics = engine::OrderedMap<std::string, std::int64_t>;

    /// The last battle's statistics; a missing entry counts as 0.
    static inline engine::PerRun<Statistics> BattleStats;

    /// The totals of all battles, which are saved with the profile.
    static Statistics& OverallBattleStats();
    /// Replaces the totals; a text that is not a JSON object is ignored.
    static void SetOverallBattleStatsDictionary(std::string_view json);
    static std::string OverallBattleStatsAsJson();
    static std::int64_t BattlesCount();
};
