/*
 * Drives the level award, the calendar and the daily tasks in the hangar through clicks and keys,
 * and checks what is shown against what is paid. Each group has its own fixture on top of
 * InRewards that prepares its state and reads its labels. Most tests change the profile or script
 * the server's answers first, then wait for the page, then compare page, money and request counts.
 * Failed, late and dropped answers are covered along with the plain course, since a reward must be
 * paid once and its page must remain usable.
 */
#include "InRewards.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusAligner.h"
#include "game/features/hangar/rewards/tasks/QuestPrefab.h"
#include "game/state/profile/LevelCurve.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/FakeAds.h"

using namespace testing;
using engine::Json;
using Novaru::MessageBox::MessageBox;

namespace {

constexpr const char* TAKE_DAY = "/player/getDailyBattleBonus";
constexpr const char* TAKE_LEVEL = "/player/getLevelUpAward";
constexpr const char* TAKE_KIT = "/player/getNewbieGoldKitReward";
constexpr const char* TAKE_TASK = "/dailyTasks/receive/reward";

// ---- the level award

struct LevelAward : InRewards {
    // Returns the label as it stands half a second after the click. An unchanged value therefore
    // means that the click did not move on, which the failure tests rely on.
    std::string Next() {
        Take("--click btnTakeLevelUpAward --wait 0.5");
        return Text("levelUpAwardValue");
    }
};

TEST_F(LevelAward, ComesBeforeTheCalendarAndBothPayWhatTheyShow) {
    MakeRewardsDue();
    Take("--until menu");
    WaitFor("LevelUpAward");
    EXPECT_THAT(Read(), IsSupersetOf({"text: 90", "text: 1 / 3"}));
    // The page walks through three rewards of one award, and the first value, 90, was read before
    // any click. The third is taken with the Return key instead of the button, and the gold then
    // stands at 5000 + 90.
    EXPECT_EQ(Next(), "15,000");
    EXPECT_EQ(Next(), "Full tank");
    EXPECT_EQ(Text("lblStep"), "3 / 3");
    Take("--hold Return 0.1 --wait 0.5");
    EXPECT_EQ(Profile().Gold(), 5090);

    WaitFor("DailyBonus");
    // While the day's bonus is still to be taken, Escape must not close the page and there is no
    // OK button. Once it is taken, both are available.
    Take("--hold Escape 0.1 --wait 0.5");
    EXPECT_THAT(Read(), AllOf(IsSupersetOf({"page: DailyBonus", "text: Day 1"}), Not(Contains("button: btnOk"))));
    Take("--click btnReceiveRegularBonus --wait 2");
    // Of the 15,800 above five million, 15,000 come from the level award and the remaining 800
    // from the calendar's first day.
    EXPECT_EQ(std::pair(Page(), Profile().Silver()), std::pair(std::string("MainMenu"), 5'015'800));

    Take("--click btnPullPanel --click btnDailyBonus");
    EXPECT_THAT(Read(), AllOf(Contains("button: btnOk"), Not(Contains("button: btnReceiveRegularBonus"))));
    Take("--hold Escape 0.1 --wait 0.5");
    EXPECT_EQ(Page(), "MainMenu");

    server.SetDaysAhead(1);
    Profile().SaveToServer();
    WaitFor("DailyBonus");
    EXPECT_THAT(Read(), Contains("text: Day 2"));
}

TEST_F(LevelAward, TheGoldKitComesFirstAndAFailedRequestIsSentAgain) {
    server.Configure(Json::Parse(
        R"({"newProfile":{"LastLevelUpAward":28,"GoldKit":{"sharesLeft":2,"lastDay":0},"GoldKitAwardVal":1200}})"));
    Take("--until menu");
    WaitFor("LevelUpAward");
    FailOnce(TAKE_KIT);
    // The request fails, so the same amount is still shown, no purchase sound is played and the
    // kit remains unclaimed.
    EXPECT_THAT(SoundsOf([&] { EXPECT_EQ(Next(), "1,200"); }), Not(Contains(Sound::Buying)));
    EXPECT_FALSE(Profile().goldKitAwardIsObtained);
    DismissFailure();

    // Two more clicks fall within the three seconds of delay. The total of 2 requests is the
    // failed one and this one, so the second click has sent nothing, and 1200 is paid once: 5000 +
    // 1200 = 6200.
    server.Script(TAKE_KIT, backend::Fault::Delay(3).Times(1));
    Next();
    Next();
    RunUntil([&] { return Text("levelUpAwardValue") == "87"; });
    EXPECT_EQ(std::pair(server.Count(TAKE_KIT), Profile().Gold()), std::pair(2, 6200));

    FailOnce(TAKE_LEVEL);
    // The first two clicks only turn to the next reward. The third sends the request that fails,
    // so "Full tank" stays.
    for (const char* shown : {"14,500", "Full tank", "Full tank"}) EXPECT_EQ(Next(), shown);
    DismissFailure();

    server.Script(TAKE_LEVEL, backend::Fault::Drop().Times(1));  // the second try must not take the next level's too
    Take("--click btnTakeLevelUpAward --wait 5");
    // Stopping at 90, the next level's gold, shows that just the 87 of this level were added: 6200
    // + 87 = 6287.
    EXPECT_EQ(std::pair(Text("levelUpAwardValue"), Profile().Gold()), std::pair(std::string("90"), 6287));
}

TEST_F(LevelAward, ComesBackWithTheMenuIfItWasLeft) {
    server.Configure(Json::Parse(R"({"newProfile":{"LastLevelUpAward":29}})"));
    Take("--until menu");
    for (int visit = 0; visit < 2; ++visit) {
        WaitFor("LevelUpAward");
        // Going to another page and back to the menu must not use up the award: the page returns
        // after each of the two visits.
        GUIPager::SetActivePage("Bank");
        GUIPager::ToMainMenu();
    }
    WaitFor("LevelUpAward");
}

TEST_F(LevelAward, ComesAlsoForALevelThatIsReachedInTheHangar) {
    Take("--until menu");
    const int level = Profile().Level();
    // Experience and the last awarded level rise together, so nothing is due and the menu stays.
    // The second change raises the experience alone, which leaves one level without its award.
    Change(fmt::format(R"({{"Experience":{},"LastLevelUpAward":{}}})", LevelCurve::ExperienceForLevel(level + 1),
                       level + 1));
    Run(1);
    EXPECT_EQ(Page(), "MainMenu") << "it was paid at once";
    Change(fmt::format(R"({{"Experience":{}}})", LevelCurve::ExperienceForLevel(level + 2)));
    WaitFor("LevelUpAward");
}

// ---- the calendar

struct Calendar : InRewards {
    // The state is a list of JSON members without braces, placed after isAvailable. Waiting for
    // the page ensures that the days are built before a test reads them.
    void Open(std::string_view state) {
        Take("--until menu");
        Change(fmt::format(R"({{"DailyBattleBonus":{{"isAvailable":true,{}}}}})", state));
        WaitFor("DailyBonus");
    }
    /// A letter for each day: passed, current, future or missed.
    std::string Looks() {
        std::string looks;
        // Tests all four looks of each day instead of stopping at the first, so a day with two
        // active looks would show up as an extra letter.
        for (engine::SceneObject* day : Find("days").Child("content")->Children())
            for (const auto& [letter, name] : {std::pair{'p', "objectsToChangeAlphaWhenDayPassed"},
                                               {'c', "objectsToActivateForCurrentDay"},
                                               {'f', "objectsToActivateInFutureDays"},
                                               {'m', "objectsToActivateInMissedDays"}})
                if (day->Below<ActivatedUpDownButton>(name).Activated()) looks += letter;
        return looks;
    }
};

TEST_F(Calendar, MarksItsDaysAndComesBackAfterAFailure) {
    Open(R"("day":3,"missed":2)");
    // Day 3 with two missed gives two passed days, the current one, two future ones and two missed
    // at the end, seven in all.
    EXPECT_EQ(Looks(), "ppcffmm");
    FailOnce(TAKE_DAY);
    Take("--click btnReceiveRegularBonus --wait 2");
    EXPECT_EQ(std::pair(Page(), Logged("Failed to obtain daily bonus")), std::pair(std::string("DailyBonus"), 1));
    DismissFailure();
    Take("--click btnReceiveRegularBonus --wait 2");
    EXPECT_EQ(Page(), "MainMenu");
    Take("--click btnPullPanel --click btnDailyBonus --click btnOk");
    EXPECT_EQ(Page(), "MainMenu");

    // Day 0 stands for no calendar here, and its button is expected to disappear from the hangar
    // within about a second.
    Change(R"({"DailyBattleBonus":{"day":0}})");
    Run(1.1);
    EXPECT_FALSE(Hangar().Owner().Below("btnDailyBonus")->IsActive());
}

TEST_F(Calendar, ADayOutsideItAndRewardsWithoutPicturesStopNothing) {
    server.Configure(Json::Parse(R"({"options":{"DailyBattleBonus":{"days":[{"day":1,"type":"tank"},
        {"day":2,"type":"cam","camouflage":{"id":99}},{"day":3,"type":"consumable","consumable":{"id":99}}]}}})"));
    // Day 9 lies beyond the three configured days, so all of them look passed, and the bonus can
    // still be asked for and the page left.
    Open(R"("day":9,"isAdsAvailable":true)");
    EXPECT_EQ(Looks(), "ppp");
    Take("--wait 1.5 --click btnReceiveRegularBonus --wait 2");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Calendar, AnEmptyOneCanBeLeft) {
    server.Configure(Json::Parse(R"({"options":{"DailyBattleBonus":{"days":[]}}})"));
    Open(R"("day":1)");
    Take("--click btnReceiveRegularBonus --wait 2");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Calendar, AGridOfTwoRowsScrollsToTheDaysRow) {
    Take("--until menu");
    engine::SceneObject& grid = Show(
        "grid size=900,400: ScrollArea vertical=true, DailyBattleBonusAligner scrollArea=self columnsCount=4\n"
        "  content\n");
    auto& aligner = *grid.Get<Novaru::SubCore::DailyBattleBonus::DailyBattleBonusAligner>();
    aligner.Initialize(engine::Template("Hangar/Rewards/Day"), 7);
    // With four columns, index 4 is the first item of the second row: column 0, one row down.
    EXPECT_EQ(aligner.GetPositionByIndex(4), glm::vec3(114, -642, 0));
    // Items 0 to 3 lie in the upper row and scroll to 0, while 4 to 6 scroll to 1. Indices outside
    // the seven items, 10 and -1, end at the nearer edge.
    for (const auto& [index, value] : {std::pair{10, 1.f}, {3, 0.f}, {6, 1.f}, {-1, 0.f}}) {
        aligner.ScrollToItem(index);
        EXPECT_EQ(grid.Get<ui::ScrollArea>()->Value(), value) << index;
    }
}

TEST_F(Calendar, AWatchedVideoIsNeverAskedForAgainBeforeItIsPaid) {
    FakeAds::Use(*this);
    FakeAds::isReady = false;
    FakeAds::canLoad = true;
    Open(R"("day":1,"isAdsAvailable":true)");
    EXPECT_THAT(Read(), Not(Contains("button: btnReceiveAdsBonus")));

    // The failure waits for the first report of a finished video. The first click ends unwatched
    // and is reported as canceled, so it is the second click that meets the failure, and no day is
    // requested after either.
    FailOnce("/ads/watching/finished");
    Take("--wait 1 --click btnReceiveAdsBonus --wait 3");
    FakeAds::isWatched = true;
    Take("--click btnReceiveAdsBonus --wait 3");
    EXPECT_EQ(std::pair(server.Count("/ads/watching/canceled"), server.Count(TAKE_DAY)), std::pair(1, 0));

    // Now the profile says that the video was watched. The day's request fails once and is
    // repeated by another click, yet the number of videos stays at the 2 shown before.
    Change(R"({"RewardState":{"isVideoWatched":true}})");
    server.Script("/ads/watching/finished", backend::Fault::Answer(R"({"status":1})"));
    FailOnce(TAKE_DAY);
    Take("--click btnReceiveAdsBonus --wait 3 --click okButton --click btnReceiveAdsBonus --wait 2");
    EXPECT_EQ(std::tuple(FakeAds::videos, Page(), Profile().Silver()), std::tuple(2, "MainMenu", 5'001'200));
}

TEST_F(Calendar, ALateAnswerLeavesThePageThatThePlayerHasOpenedMeanwhile) {
    FakeAds::Use(*this);
    FakeAds::isWatched = true;
    Take("--until menu");
    Change(R"({"DailyBattleBonus":{"isAvailable":false,"day":1,"isAdsAvailable":true}})");
    Take("--click btnPullPanel --click btnDailyBonus --wait 1.5");
    // The day's answer is held back for five seconds, long enough to close the calendar and open
    // the settings. The rise in silver proves that the answer has arrived before the page is
    // checked.
    server.Script(TAKE_DAY, backend::Fault::Delay(5).Times(1));
    Tap("btnReceiveAdsBonus");
    RunUntil([this] { return server.Count("/ads/watching/finished") == 1; }, 5);
    Tap("btnOk");
    Run(1);
    GUIPager::SetActivePage("Settings");
    RunUntil([this] { return server.Count(TAKE_DAY) == 1 && Profile().Silver() > 5'000'000; }, 10);
    Run(1);
    EXPECT_EQ(Page(), "Settings");
}

TEST_F(Calendar, ABoxOverItTakesTheBackKeyAlone) {
    Take("--until menu --click btnPullPanel --click btnDailyBonus");
    MessageBox::Show(Novaru::MessageBox::MessageBoxType::Info, "News");
    // The first Escape closes the box alone, and only the next one reaches the calendar beneath.
    Take("--wait 0.5 --hold Escape 0.1 --wait 0.5");
    EXPECT_EQ(std::pair(Page(), MessageBox::IsShown()), std::pair(std::string("DailyBonus"), false));
    Take("--hold Escape 0.1 --wait 0.5");
    EXPECT_EQ(Page(), "MainMenu");
}

// ---- the tasks

struct Tasks : InRewards {
    Tasks() { Take("--until menu"); }
    /// Each task is given by its members beside slot and reward.
    void Deal(const std::vector<std::string>& tasks, std::string_view set = R"("rewardCount":1)") {
        // Slots are numbered in the order given, and every task pays 70 silver unless a test reads
        // it otherwise. The chain of quests is emptied so that only the tasks count on the badge.
        Json list = Json::Array();
        for (const std::string& members : tasks)
            list.Add(Json::Parse(
                fmt::format(R"({{"slotIndex":{},"reward":{{"base":{{"value":70,"currency":"Silver"}}}},{}}})",
                            list.Size(), members)));
        Change(fmt::format(R"({{"Quests":[],"DailyTasks":{{"tasks":{},{}}}}})", list.ToText(), set));
    }
    std::string Badge() {
        return Hangar().Owner().Below("btnQuests/badge")->IsActive() ? Text("btnQuests/badge/label") : "";
    }
    bool CanPress(std::string_view button) { return Find(button).Get<ActivatedUpDownButton>()->Activated(); }
};

TEST_F(Tasks, AreThereFromTheStartAndCountOnTheBadgeUntilSeen) {
    EXPECT_EQ(Badge(), "3");
    Take("--click btnPullPanel --click btnQuests");
    EXPECT_THAT(Read(), IsSupersetOf({"page: Quests", "text: 0/3", "button: btnQuestsOk"}));
    EXPECT_THAT(Text("tasks/wrapper/plate/countdown/timer"), StartsWith("11h"));
    Change(R"({"Quests":[],"DailyTasks":{}})");
    EXPECT_EQ(Badge(), "");

    // Puts the end of the day 24 hours earlier, into the past. The countdown must then stand at
    // zero and not run into negative numbers.
    Profile().nextDayServerTime -= 86'400;
    Run(1.1);
    EXPECT_THAT(Text("tasks/wrapper/plate/countdown/timer"), AllOf(HasSubstr("0"), Not(HasSubstr("-"))));
    Take("--click btnQuestsOk");
    EXPECT_EQ(Page(), "MapSelection");
}

TEST_F(Tasks, ACardShowsWhatRemainsAndLeadsToItsShop) {
    Deal({R"("action":"move","amount":5500,"progress":2500)", R"("action":"buyFuel","amount":1)",
          R"("action":"buyDecal","amount":1)"});
    Take("--click btnPullPanel --click btnQuests");
    const auto& card = *Find("btnTask_0").Parent()->Get<Novaru::SubCore::Quests::QuestPrefab>();
    // Metres are cut to whole kilometres: 2500 of 5500 reads 2 / 5, and the remaining 3000 gives 3
    // left.
    EXPECT_THAT(Read(), IsSupersetOf({"text: Run kilometers (3 left)", "text: 2 / 5"}));
    // The bar climbs to its value, so it is still low at first. The final 0.5 matches 2500 over
    // the 5000 shown on the card, not 2500 over 5500, which would be about 0.45.
    EXPECT_LT(card.Progress(), 0.4);
    Run(2);
    EXPECT_FLOAT_EQ(card.Progress(), 0.5);
    EXPECT_FALSE(CanPress("btnTask_0"));

    // With a full tank the card explains itself in a box instead of opening the shop. Once the
    // fuel is down to 2 the same click leads there, and buying leads back to the tasks.
    Take("--click btnTask_1");
    EXPECT_THAT(Read(), Contains("text: Your tank is full. Buy fuel after your next battle."));
    Take("--click okButton --wait 0.5");
    Change(R"({"Fuel":2})");
    Take("--click btnTask_1");
    EXPECT_EQ(Page(), "RefillGasTank");
    Take("--click btnBuyFuel --wait 1");
    EXPECT_THAT(Read(), IsSupersetOf({"page: Quests", "text: Buy a full tank"}));
    Take("--click btnTask_2");
    EXPECT_EQ(Page(), "DecalShop");
}

TEST_F(Tasks, AreCollectedOneByOneAndThenAsASet) {
    Deal({R"("action":"buyFuel","amount":1,"progress":1)", R"("action":"kill","amount":2,"progress":2)"});
    FailOnce(TAKE_TASK);
    Take("--click btnPullPanel --click btnQuests --click btnTask_0 --wait 1");
    DismissFailure();
    Take("--click btnTask_0 --wait 1");
    // One reward of 70 is paid, one finished task still counts on the badge, and the reward for
    // the set stays locked until that one is collected too.
    EXPECT_EQ(std::tuple(Profile().Silver(), Badge(), CanPress("btnAllQuestsReward")),
              std::tuple(5'000'070, "1", false));
    Take("--click btnTask_1 --wait 1");
    EXPECT_THAT(Read(), IsSupersetOf({"text: 1/3", "text: 2/3"}));
    FailOnce(TAKE_TASK);
    Take("--click btnAllQuestsReward --wait 1");
    DismissFailure();
    server.Script(TAKE_TASK, backend::Fault::Drop().Times(1));
    Take("--click btnAllQuestsReward --wait 5");
    EXPECT_EQ(std::pair(Profile().Gold(), CanPress("btnAllQuestsReward")), std::pair(5030, false));
    // Only slots 0 and 1 were dealt, so a third card can exist only if a new set has arrived with
    // the reward.
    EXPECT_NO_THROW(Find("btnTask_2"));

    Deal({R"("isRewardReceived":true)"}, R"("rewardCount":2,"expirationTime":5)");
    EXPECT_THAT(Read(), Contains("text: All tasks are done for today"));
    EXPECT_FALSE(CanPress("btnAllQuestsReward"));
}

// Unknown actions, text instead of a number, negative progress and a zero amount must each still
// give a card. The last of the fifty stands 49 rows of 156 below the first.
TEST_F(Tasks, FiftyWithUnknownActionsStopNothing) {
    std::vector<std::string> tasks(49, R"("action":"fly","difficulty":"odd","amount":"x","progress":-4)");
    tasks.emplace_back(R"("amount":0)");
    Deal(tasks);
    Take("--click btnPullPanel --click btnQuests");
    EXPECT_EQ(Find("btnTask_49").Parent()->Position().y, -49 * 156);
}

}  // namespace
