#include "AtBoards.h"
#include "backend/World.h"
#include "game/features/hangar/leaderboards/climb/ScoresAnimationController.h"
#include "game/features/hangar/leaderboards/climb/ScoresAnimationManager.h"
#include "game/state/profile/BattleStatistics.h"
#include "support/FakeNetwork.h"

using namespace Novaru::Scores::Animation;
using namespace testing;

namespace {
struct Climb : AtBoards {
    /// Sees one world board, leaves the hangar, and comes back to another.
    void ComeBackTo(const Json& before, const Json& after) {
        ScriptBoards({{"world", before}});
        ScriptBoards({{"world", after}});
        Take("--until menu");
        WaitForBox();
        Leave();
        Until("results");
        WaitForBox();
        GUIPager::ToMainMenu();
        RunFrames(2);
    }
    static ScoresAnimationController& Window() {
        return *ScoresAnimationManager::Instance->Owner().GetBelow<ScoresAnimationController>();
    }
    /// The window's rows from the top down.
    static std::vector<std::string> Rows() {
        auto rows = Window().Owner().GetAllBelow<ScoresItem>();
        std::ranges::sort(rows, {}, [](const ScoresItem* row) { return -row->Owner().Position().y; });
        std::vector<std::string> labels(rows.size());
        std::ranges::transform(rows, labels.begin(), [](const ScoresItem* row) { return LabelOf(row->Owner()); });
        return labels;
    }
    static ICanHazScore& OwnRow() { return Window().Owner().Below<ICanHazScore>("Player_1"); }
};
}  // namespace

TEST_F(Climb, OvertakesEveryRowInOrderAtFiveFramesASecond) {
    ComeBackTo(Board(20, 19), Board(20, 2));
    ASSERT_EQ(Page(), "ScoresAnimation");
    EXPECT_THAT(Rows(), IsSupersetOf({"2. P103", "18. P119", "19. P1", "20. P120"}));
    EXPECT_EQ(Rows().at(18), "19. P1");
    EXPECT_EQ(OwnRow().Score(), 81'000);
    EXPECT_THAT(Read(), AllOf(Contains("text: Places gained: 17"), Not(Contains("button: btnOk"))));

    std::vector<int> places;
    for (; Window().IsAnimating(); loop.RunFrameAhead(0.2)) places.push_back(OwnRow().Place());
    EXPECT_TRUE(std::ranges::is_sorted(places, std::greater()));
    const std::vector<std::string> rows = Rows();
    for (int place = 1; place <= 20; ++place)
        EXPECT_EQ(rows.at(std::size_t(place - 1)), fmt::format("{}. P{}", place, place == 2 ? 1 : 100 + place));
    EXPECT_EQ(OwnRow().Score(), 98'000);
    EXPECT_NEAR(OwnRow().Owner().Scale().x, 1, 1e-5);

    FakeNetwork network;
    network.BecomeCurrent();
    Window().Owner().Below("btnShare")->SetActive(true);
    Take("--click btnShare");
    EXPECT_THAT(network.posts, ElementsAre(HasSubstr("17")));
    Take("--click btnOk");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Climb, CountsTheNumbersOfARowThatStandsApart) {
    ComeBackTo(Board(8, 50), Board(8, 30));
    ASSERT_EQ(Page(), "ScoresAnimation");
    EXPECT_EQ(Rows().back(), "50. P1");
    Run(4.5);
    EXPECT_THAT(OwnRow().Place(), AllOf(Gt(30), Lt(50)));
    RunUntil([] { return !Window().IsAnimating(); });
    EXPECT_EQ(Rows().back(), "30. P1");
    EXPECT_EQ(OwnRow().Score(), 70'000);
}

TEST_F(Climb, FromBeyondTheListStartsInItsLastSlotAndEndsWithTheHangar) {
    ComeBackTo(Board(4, 40), Board(4, 2));
    EXPECT_THAT(Rows(), ElementsAre("1. P101", "2. P103", "3. P104", "40. P1"));
    Run(2);
    Leave();
    Run(1);
    EXPECT_FALSE(ScoresAnimationManager::Instance);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Climb, FollowsFromTheServersOwnBoards) {
    const auto setExperience = [this](int playerId, int experience) {
        server.Visit([&](backend::World& world) {
            auto account = world.accounts.FindById(playerId).value_or(backend::Account{});
            if (account.playerId == 0) account = world.accounts.Create("rival");
            account.profile.Set("Experience", experience);
            world.accounts.Store(account);
        });
    };
    Take("--until options");
    setExperience(2, 17'000'000);
    Take("--until menu");
    WaitForBox();
    setExperience(1, 17'000'001);
    Leave();
    Take("--until results --wait 2 --click btnOkMain --wait 5");
    EXPECT_THAT(Rows(), ElementsAre("1. Recruit1", "2. Recruit2"));
    Take("--click btnOk");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Climb, IsNotShownForAFall) {
    ComeBackTo(Board(4, 2), Board(4, 3));
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Climb, IsNotShownWithoutPointsAsWhenAWeekBegins) {
    ComeBackTo(Board(4, 101), Board(4, 100));
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Climb, IsNotShownAfterALostConnection) {
    ScriptBoards({{"world", Board(4, 3)}});
    ScriptBoards({{"world", Board(4, 2)}});
    Take("--until menu");
    WaitForBox();
    Leave();
    BattleStatistics::Set("ConnectionFailed", 1);
    Until("menu");
    WaitForBox();
    EXPECT_THAT(Read(), Contains("page: MainMenu"));
    EXPECT_THAT(ScoresAnimationManager::Instance->LeaderboardDeltas(), IsEmpty());
}

TEST_F(Climb, IsNotCountedAgainstAnotherAccountsPlaces) {
    ScriptBoards({{"world", Board(4, 3)}});
    OpenBox();
    Box().HighlightedItemByAreaByTime().at("week").at("world")->SetPlace(1);
    EXPECT_THAT(ScoresAnimationManager::Instance->LeaderboardDeltas(), SizeIs(1));
    Profile().profileId = 2;
    EXPECT_THAT(ScoresAnimationManager::Instance->LeaderboardDeltas(), IsEmpty());
}

TEST_F(Climb, PrefersTheBoxsPageThenOvertakingThenTheGreatestShare) {
    ScriptBoards({{"world", Board(8, 7)}, {"country", Board(3, 2)}, {"city", Board(2, 9)}, {"clans", Board(3, 0)}});
    OpenBox();
    const auto delta = [](std::string time, std::string area, int from, int to) {
        return LeaderboardDelta{std::move(time), std::move(area), {from, 0}, {to, 0}};
    };
    std::vector<std::string> order;
    for (const LeaderboardDelta& each : ScoresAnimationManager::Instance->GetDeltasToShow(
             {delta("week", "city", 900, 9), delta("allTime", "world", 21, 20), delta("week", "clans", 9, 1),
              delta("week", "country", 50, 40), delta("week", "world", 100, 99)},
             *ScoresController::ScoresData, {}))
        order.push_back(each.time + " " + each.area);
    EXPECT_THAT(order, ElementsAre("week world", "week country", "allTime world", "week city"));
}
