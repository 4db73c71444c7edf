/*
 * Checks the statistics kept on the player's device: counts within a battle, the place in the own
 * team, and totals over battles. Dispatched events feed the counters, while the place is worked
 * out from the battle's rows together with the players who have left. The counters and totals are
 * shared static state, so a battle's values last until they are reset.
 */
#include "Reporting.h"
#include "game/features/battle/core/Ranking.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleStanding.h"

using Novaru::Core::Enums::BonusType;

namespace {

struct Counting : Reporting {
    void SetUp() override {
        // The base fixture comes first, because the loaded managers need its game to exist.
        Reporting::SetUp();
        Load("statistics: BattleStatisticsManager, ScoreCounter");
    }
    static std::int64_t Statistic(std::string_view name) { return BattleStatistics::Counted(name); }
    static std::int64_t Total(std::string_view name) { return BattleStatistics::OverallBattleStats()[name]; }
    static void RunOutOfTime(int playerId) { Dispatcher::Send(EventId::TankOutOfTime, EventInfo_I(playerId)); }
};

TEST_F(Counting, OnlyThePlayersOwnDeedsAreCounted) {
    // The own player is 1. Two kills in a row are broken by his death, the next kill starts again
    // at one, and the kills by player 3 do not count, so the longest row is 2.
    for (const auto [victim, killer] : {std::pair{2, 1}, {3, 1}, {1, 2}, {2, 1}, {2, 3}, {2, 3}})
        Dispatcher::Send(EventId::TankKilled, EventInfo_II(victim, killer));
    for (const int takerId : {1, 2})
        Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(BonusType::Health), 0, takerId));
    // Shell 0 counts as a plain shot and 2 as a guided one. The unknown 7 goes into neither count.
    for (const int shell : {0, 0, 2, 7}) Dispatcher::Send(EventId::MyTankShots, EventInfo_I(shell));
    EXPECT_EQ(std::tuple(Statistic("MaxKillsInARowPerBattle"), Statistic("EarnedHeals"), Statistic("Shoots"),
                         Statistic("Shoots_SACLOS")),
              std::tuple(2, 1, 2, 1));
}

TEST_F(Counting, ThePlaceIsAmongTheOwnTeamWithThePlayersWhoHaveLeft) {
    struct Standing : BattleStanding {
        using BattleStanding::SetTeamBattle, BattleStanding::SetTeamScores;
    };
    Standing::SetTeamBattle(true);
    Standing::SetTeamScores(2, 1);
    // Players 1 and 2 have equal scores, so the kills put player 1 ahead. Player 3 has more points
    // but is in the other team.
    battle.rows = {{.playerId = 1, .teamId = 1, .profileId = 10, .kills = 2, .score = 30},
                   {.playerId = 2, .teamId = 1, .profileId = 20, .kills = 1, .score = 30},
                   {.playerId = 3, .teamId = 0, .profileId = 30, .score = 50}};
    for (const int playerId : {4, 5, 6}) {  // one player who comes back twice
        battle.rows.push_back({.playerId = playerId, .teamId = 1, .profileId = 40, .score = 40});
        // The row must still be there when the event is sent and is removed afterwards, so his
        // score has to be remembered by then. The shared profile id makes the three departures one
        // player.
        RunOutOfTime(playerId);
        battle.rows.pop_back();
    }
    battle.rows.push_back({.playerId = 900, .teamId = 1, .profileId = -900, .isBot = true, .score = 95});
    RunOutOfTime(900);  // he makes room for the next
    battle.rows.pop_back();
    battle.rows.push_back({.playerId = 7, .teamId = 1, .profileId = 70, .score = 90});
    RunOutOfTime(7);  // and he is still in the room
    battle.rows.push_back({.playerId = 8, .teamId = 1, .profileId = 80, .score = 85});
    RunOutOfTime(8);
    battle.rows.back().playerId = 9;  // he has come back for another battle
    Dispatcher::Send(EventId::PlayerFled);
    // The battle is not accomplished yet, so there is no place, and 99 stands for that.
    EXPECT_EQ(*BattleStanding::MyVehicleRank, 99);

    battle.isAccomplished = true;
    RunOutOfTime(1);
    // Profiles 40, 70 and 80 are ahead, which makes fourth place. Counting the bot, or profile 80
    // both as gone and as returned, would give fifth.
    EXPECT_EQ(
        std::tuple(*BattleStanding::MyVehicleRank, *BattleStanding::IsEnoughPlayers, Statistic("ProperEndBattle")),
        std::tuple(4, true, 1));

    Standing::SetTeamScores(2, 2);
    RunOutOfTime(1);
    EXPECT_EQ(*BattleStanding::MyVehicleRank, 99) << "a draw is no win";
    BattleStatisticsManager::ResetBattleStats();
    EXPECT_FALSE(*BattleStanding::IsEnoughPlayers);
}

TEST_F(Counting, EqualPlayersStandInTheSameOrderInEveryGame) {
    PlayerStat first{.playerId = 2, .score = 30}, second{.playerId = 5, .score = 30};
    // Both orders of input must give the same places, so the tie is broken by the lower player id
    // and not by the position in the list.
    for (const Ranking& ranking : {Ranking({first, second}), Ranking({second, first})})
        EXPECT_EQ(std::tuple(ranking.PlaceOf(2), ranking.PlaceOf(5)), std::tuple(1, 2));
}

TEST_F(Counting, TheTotalsGrowOnceABattleHoweverOftenItsResultsAreShown) {
    // The first battle's results are not shown at all and the second's twice; either way a battle
    // adds to the totals once.
    for (const int showings : {0, 2}) {
        BattleStatisticsManager::ResetBattleStats();
        BattleStatistics::Set("Shoots", 8);
        BattleStatistics::Set("Hits", 3);
        BattleStatistics::Set("GivenDamage", 100);
        // Just the first battle ends properly, which is why BattlesCount is 1 although the damage
        // of both is summed.
        BattleStatistics::Set("ProperEndBattle", showings == 0);
        BattleStatisticsManager::SetOtherBattleStats();
        for (int showing = 0; showing < showings; ++showing) BattleStatistics::CalcOverallBattleStatistics();
    }
    // Three hits in 8 shots are 37.5 percent: the battle's value is cut to 37, while the total of
    // 6 in 16 is rounded to 38. Damage is twice 100 and mileage twice 120.
    EXPECT_EQ(std::tuple(Statistic("Accuracy"), Total("OverralAccuracy"), Total("TotalGivenDemage"),
                         Total("TotalMileage"), Total("BattlesCount")),
              std::tuple(37, 38, 200, 240, 1));
}

}  // namespace
