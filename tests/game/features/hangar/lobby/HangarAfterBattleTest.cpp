/*
 * Checks when the results of a battle appear on the return to the hangar, and how an advertisement
 * delays them. The fixture takes a player through a first hangar and leaves it, so a test begins
 * on the way back: it sets its conditions, lets the hangar load and runs the clock. A counter fed
 * by page changes is the common measure, and tests that enter several times set it back to zero
 * between visits.
 */
#include "InHangar.h"
#include "engine/graphics/Screen.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/results/AfterBattleStatistic.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "support/FakeAds.h"

using namespace Novaru::Global::Messages;

namespace {
/// Counts how often the results are shown.
struct Windows : engine::Service {
    void OnPageChanged(const PageChangedMessage& message) {
        results += message.ActivePageName == AfterBattleStatistic::PAGE;
    }
    int results = 0;
};

/// A player who is through the tutorial, and has just left the first hangar.
struct AfterBattle : InHangar {
    void SetUp() override {
        FakeAds::Use(*this);
        // Subscribes while the hangar is still starting, before the menu is reached, so a results
        // page wrongly shown on the first entry would be counted too.
        Play("hangar").Get<Novaru::Exchange::IMessageBrokerGlobal>().Receive<PageChangedMessage>().Subscribe(
            engine::On<&Windows::OnPageChanged>(&windows));
        engine::Screen::Current().graphicsDeviceName = "Test card";
        // Advertisements on and the tutorial done are the conditions under which the results wait;
        // the tests undo one of them where they want the results at once.
        Get<GameData>().adsFree = false;
        FinishTutorial(true);
        Until("menu");
        Leave();
    }
    void FinishTutorial(bool isFinished) {
        for (Tutorials step : engine::ValuesOf<Tutorials>()) Profile().accomplishedTutorials[step] = isFinished;
    }
    void ComeBack() {
        RunUntil([] { return HangarController::Instance && !NovaruSplashScreen::IsShowed(); });
    }

    Windows& windows = services.Bind<Windows>();
};
}  // namespace

TEST_F(AfterBattle, AFirstEntryShowsNoResultsAndNoAdvertisement) {
    EXPECT_EQ(std::pair(windows.results, FakeAds::interstitials), std::pair(0, 0));
}

TEST_F(AfterBattle, SomePlayersSeeTheResultsAtOnce) {
    const std::function<void(bool)> REASONS[] = {
        [this](bool holds) { Get<GameData>().adsFree = holds; },
        [this](bool holds) { Profile().SetVipExpirationDate(holds ? INT_MAX : 0); },
        [this](bool holds) { FinishTutorial(!holds); }};
    // One reason holds at a time and is withdrawn after leaving, so each has to bring the results
    // without help from the others.
    for (const auto& setReason : REASONS) {
        setReason(true);
        ComeBack();
        EXPECT_EQ(std::exchange(windows.results, 0), 1);
        Leave();
        setReason(false);
    }
    EXPECT_EQ(FakeAds::interstitials, 0);
}

TEST_F(AfterBattle, ALostConnectionLeadsToTheMainMenu) {
    Get<GameData>().adsFree = true;
    BattleStatistics::Set("ConnectionFailed", 1);
    Until("menu");
    EXPECT_EQ(windows.results, 0);
}

TEST_F(AfterBattle, TheResultsFollowALateAdvertisementOnce) {
    BattleStatisticsManager::ResetBattleStats();
    BattleStatistics::Set("Frags", 7);
    FakeAds::isReady = false;
    ComeBack();
    // Listens from here on, so the start of the windows queue counts only if it follows the wait
    // below.
    const auto& queueStarts = Heard<OnReadyToStartWindowsQueueMessage>();
    Run(10);
    FakeAds::isReady = true;
    Run(1);
    EXPECT_EQ(std::pair(windows.results, FakeAds::interstitials), std::pair(0, 1));

    FakeAds::Close();
    // Closing twice must neither show the results again nor start the windows queue a second time.
    FakeAds::Close();
    EXPECT_EQ(std::pair(windows.results, queueStarts.size()), std::pair(1, 1uz));
    Run(1);
    EXPECT_THAT(server.Received("/player/save").back().Field("data"), testing::HasSubstr(R"(\"TotalFrags\":7)"));
}

TEST_F(AfterBattle, NothingKeepsTheResultsAwayForGood) {
    struct Case {
        bool isReady, isBroken;
        std::string graphics;
        double seconds;
    };
    // With no advertisement ready the results come after about 30 seconds, or about 50 when the
    // graphics device has no name. An advertisement that throws costs no wait at all.
    for (const Case& each : {Case{false, false, "card", 30.5}, {true, true, "card", 0}, {false, false, "", 50.5}}) {
        std::tie(FakeAds::isReady, FakeAds::isBroken) = std::pair(each.isReady, each.isBroken);
        engine::Screen::Current().graphicsDeviceName = each.graphics;
        ComeBack();
        const double start = engine::Time().scaled;
        // Reading the counter also clears it, so the next case starts from zero.
        RunUntil([this] { return std::exchange(windows.results, 0) == 1; });
        EXPECT_NEAR(engine::Time().scaled - start, each.seconds, 1.5);
        Leave();
    }
}

TEST_F(AfterBattle, LeavingEndsTheWait) {
    FakeAds::isReady = false;
    ComeBack();
    Loading::GoToEmptyScene();
    // Longer than the 30 seconds after which the results would have come without an advertisement,
    // so a wait that outlived the scene would show up here.
    Run(40);
    EXPECT_EQ(windows.results, 0);
}
