#pragma once
#include "engine/Engine.h"
#include "engine/core/PerRunOf.h"

class GameData;

/// The statistics of the player's battles. They outlive the battle scene, whose BattleStatisticsManager counts them.
class BattleStatistics {
public:
    using Statistics = engine::OrderedMap<std::string, std::int64_t>;

    /// The statistics of the current battle, or of the last.
    static engine::PerRunOf<Statistics, BattleStatistics> BattleStats;
    /// Whether the player has killed the last offender in this battle.
    static inline engine::PerRunOf<bool, BattleStatistics> isRevengeDone;
    /// Raised with the name of a statistic that has changed.
    static inline engine::PerRun<engine::Event<std::string_view>> onCounted;

    /// Adds to a statistic of the current battle.
    static void Count(std::string_view name, std::int64_t amount = 1) { Set(name, Counted(name) + amount); }
    static void Set(std::string_view name, std::int64_t value);
    /// 0 if there is no such statistic.
    static std::int64_t Counted(std::string_view name);

    /// The totals of all battles, which are saved with the profile.
    static Statistics& OverallBattleStats();
    /// Adds the last battle to the totals, unless it has been added.
    static void CalcOverallBattleStatistics();
    /// Replaces the totals; a text that is not a JSON object is ignored.
    static void SetOverallBattleStatsDictionary(std::string_view json);
    static std::string OverallBattleStatsAsJson();
    /// A total formatted for display, or the text for "no data".
    static std::string GetOverallBattleStatStringSafely(std::string_view key, const GameData& gameData);
    static std::int64_t BattlesCount();
    /// Clears the current battle and the totals, for another account.
    static void Forget();

protected:
    static void BeginBattle();
    static void SetRevengeDone(bool isDone);

private:
    static inline engine::PerRun<bool> _isInTotals;
};
