/*
 * Runs the hangar's achievements against a fake games service and compares the saved record, the
 * service's and the server's. A saved achievement is true once the service has confirmed it and
 * false while it still has to be reported. The tests set the record or the battle statistics, call
 * the checks and read what the service received. Without a service the component removes itself,
 * and changes of the balance are reported as events.
 */
#include "game/features/hangar/achievements/Achievments.h"

#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/hangar/achievements/AchievementTables.h"
#include "game/features/hangar/achievements/GPGSWrapper.h"
#include "game/features/hangar/statistics/Statistics.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/FakeGamesService.h"
#include "support/Game.h"

namespace {

using AchievementsIds::GetAchievementIdFromDataDic;
using AchievementsIds::Id;
using engine::Json;
using testing::Contains;
using testing::ElementsAre;
using testing::Pair;

struct WithGamesService : testing::Test, Game {
    // A reference to the live record, so assigning to it changes what the game sees.
    Json& Saved() { return Get<ProfileInfo>().savedAchievements; }
    // Bound while the fixture is built, so the service is there before a test enters the hangar.
    FakeGamesService& service = services.Bind<FakeGamesService>();
};

TEST(Achievments, WithoutAGamesServiceItLeavesAndItsButtonsStayOff) {
    Game game;
    // Listening starts before the hangar does, because the notice is sent on the way in.
    const auto& notices = game.Veteran().Heard<Novaru::Global::Messages::GameCenterDisabledMessage>();
    game.Play("menu");
    EXPECT_EQ(notices.size(), 1);
    EXPECT_FALSE(Achievments::Instance);
    EXPECT_EQ(game.Get<ProfileInfo>().savedAchievements.Size(), 0);
    Statistics::Instance->ShowStatistics();
    EXPECT_THAT(game.Read(),
                testing::AllOf(Contains("page: Statistics"), testing::Not(Contains("button: btnAchievements"))));
}

TEST_F(WithGamesService, EachHangarReportsWhatTheServiceHasNotConfirmed) {
    Veteran().Play("menu");
    EXPECT_EQ(service.progress.size(), 29);  // levels 2 to 30
    EXPECT_THAT(service.scores,
                ElementsAre(Pair(AchievementsIds::GetLeaderboardId(), Get<ProfileInfo>().Experience())));

    Saved() = Json::Parse(R"({"Fans":true,"Gambler":true,"Survivor":false,"Withdrawn":false})");
    service.known = {{GetAchievementIdFromDataDic(Id::Fans), 0, false},
                     {GetAchievementIdFromDataDic(Id::Survivor), 100, true},
                     {GetAchievementIdFromDataDic(Id::Killer), 100, true},
                     {"foreign", 100, true}};
    // Drops what the hangar reported at its start, so that only the calls below are counted.
    service.progress.clear();
    Achievments::Instance->CheckForDeadAchievementIds();
    Achievments::Instance->AddAchievment(Id::Gambler);
    Achievments::Instance->AuthenticateIfNeeded({});
    // Fans was held to be confirmed, but the service has it at 0, so it turns false and is
    // reported again. Survivor is confirmed by its 100. Withdrawn has no known id and is removed.
    // Killer and the foreign id are not taken over from the service.
    EXPECT_EQ(Saved().ToText(), R"({"Fans":false,"Gambler":true,"Survivor":true})");
    EXPECT_THAT(service.progress, ElementsAre(Pair(GetAchievementIdFromDataDic(Id::Fans), 100)));
}

TEST_F(WithGamesService, EarnsAndLosesAchievementsAtTheirThresholds) {
    Veteran().Play("menu");
    // The check works both ways: Fans stays, while the other three are taken back because the
    // level and the statistics do not bear them out.
    Saved() = Json::Parse(R"({"ReachedLevel31":true,"Terminator":true,"Sergeant":true,"Fans":true})");
    BattleStatisticsManager::ResetBattleStats();
    BattleStatistics::OverallBattleStats() = {{"MaxKillsInARow", 1}, {"TotalPlayedTime", 3600}};
    BattleStatistics::Set("ProperEndBattle", 1);
    BattleStatistics::Set("MaxKillsInARowPerBattle", 3);
    Get<ProfileInfo>().daysInARow = 29;
    BattleStatistics::CalcOverallBattleStatistics();  // as each hangar does at its start
    Achievments::Instance->CheckForCompletedAchievements();
    for (const char* name : {"ReachedLevel30", "Killer", "Shredder", "Ordinary", "Gambler", "Fans"})
        EXPECT_TRUE(Saved().Has(name)) << name;
    for (const char* name : {"ReachedLevel31", "Terminator", "Sergeant", "Admirer", "Survivor"})
        EXPECT_FALSE(Saved().Has(name)) << name;

    *BattleStatisticsManager::isRoomFull = true;
    // The same figures as before, but with a full room: that alone now earns Survivor.
    Achievments::Instance->CheckForCompletedAchievements();
    // Gives the change a second to reach the server, whose copy is read below.
    Game::Run(1);
    EXPECT_TRUE(server.ProfileOf(Get<ProfileInfo>().profileId)["Achievements"].Has("Survivor"));
}

TEST_F(WithGamesService, ItsScreensOpenOnlyForASignedInPlayer) {
    service.isSignedIn = false;
    Veteran().Play("menu");
    Statistics::Instance->ShowStatistics();
    Take("--wait 1 --click btnAchievements");
    // The first click without a sign-in reports no failure; the second one does.
    EXPECT_FALSE(Logged("Auth failed!"));
    Take("--click btnAchievements");
    EXPECT_TRUE(Logged("Cant ShowMyAchievments! Auth failed!"));
    service.isSignedIn = true;
    Take("--click btnRating --click btnAchievements");
    EXPECT_THAT(service.shown, ElementsAre("leaderboard", "achievements"));
}

TEST_F(WithGamesService, ChangesOfTheBalanceBecomeEvents) {
    Until("options");
    // The first call has nothing to compare with and just sets the starting balance.
    GPGSWrapper::LogBalanceChange(100, 10);
    EXPECT_THAT(service.events, testing::IsEmpty());
    GPGSWrapper::LogBalanceChange(130, 4);
    // Silver went from 100 to 130 and gold from 10 to 4, hence 30 earned and 6 spent.
    EXPECT_THAT(service.events, ElementsAre(Pair("gold-spent", 6), Pair("silver-earned", 30)));

    ++Get<ProfileInfo>().profileId;  // another account's wealth was not earned now
    GPGSWrapper::LogBalanceChange(5000, 500);
    // The list is never cleared here, so the same two entries mean that the new account's balance
    // was taken as a fresh start.
    EXPECT_THAT(service.events, ElementsAre(Pair("gold-spent", 6), Pair("silver-earned", 30)));
}

}  // namespace
