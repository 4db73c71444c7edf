/*
 * Tests the older reward screens: the daily bonus page, the quest chain and the slot machine. The
 * first two load their prefab into a running hangar and feed it through the profile or QuestsInfo,
 * while the slot machine is loaded into a bare game and measured by the rotation of its parts. The
 * expected values pin down page order, picture choice and angles.
 */
#include "InRewards.h"
#include "engine/interface/Sprite.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/rewards/legacy/BonusFrame.h"
#include "game/features/hangar/rewards/legacy/DailyBonus.h"
#include "game/features/hangar/rewards/legacy/VisualSlot.h"
#include "game/state/quests/QuestsInfo.h"

using namespace testing;
using Novaru::Core::Prices::Common::PriceCurrency;

namespace {

using OlderPages = InRewards;

TEST_F(OlderPages, TheDailyBonusIsOfferedOnceAndTakenWithOneRequest) {
    Take("--until menu");
    // The hangar's own pager has to go before the scene below brings another, because the tested
    // pages are reached through the static GUIPager calls.
    GUIPager::Instance->Owner().DestroyNow();
    engine::SceneObject& root = Hangar().GuiCamera()->Owner().Load(R"(older: Group
  pager: GUIPager
    pages
      MainMenu: Page
      DailyBonus: Page objects=row queueablePage=row
  row active=false: Hangar/Rewards/Legacy/DailyBonus
)");
    GUIPager::ToMainMenu();
    auto& page = root.Below<DailyBonus>("row");
    Profile().launchesCount = 1;
    // On the first launch the bonus must not be queued; the later calls, with a launch count of 2,
    // are the ones that get the page shown.
    page.ShowDailyBonusPage();
    EXPECT_FALSE(GUIPager::QueueContainsPage("DailyBonus"));

    Change(R"({"DailyBonusIndex":2,"DailyBattleBonus":{"isAvailable":true}})");
    Profile().isDailyBonusAvailable = false;  // or the hangar's own calendar would ask for the page
    Profile().dailyBonusIndex = Profile().launchesCount = 2;
    // The page is asked for twice, and the button below is clicked twice, yet one request and one
    // payment are expected.
    for (int time = 0; time < 2; ++time) page.ShowDailyBonusPage();
    Publish<Novaru::Global::Messages::OnReadyToStartWindowsQueueMessage>();
    Run(2);
    EXPECT_GT(root.Below<ui::ScrollArea>("scrollArea").Value(), 0.4);
    // Days are laid out 360 apart from zero, so day_04 stands at 4 * 360 = 1440.
    EXPECT_EQ(root.Below("day_04")->Position().x, 4 * 360);
    EXPECT_FALSE(root.Below("day_04")->Below("sprArrow")->IsActive());
    ASSERT_TRUE(root.Below("day_02")->Below("btnTakeBonus")->IsActiveInScene());
    for (int time = 0; time < 2; ++time) root.Below("day_02")->Below<ui::TouchItem>("btnTakeBonus").Click();
    Run(1);
    EXPECT_EQ(std::tuple(server.Count("/player/getDailyBonus"), Profile().Gold(), Page()),
              std::tuple(1, 5005, "MainMenu"));

    engine::SceneObject& frame = *root.Below("day_00");
    // Each row gives a price and the picture expected for it. The number in the name does not
    // simply grow with the amount: 5000 silver gives silver_5, but 5,000,001 gives silver_2.
    for (const auto& [price, heap] : {std::pair{BonusFrame::Price(5, PriceCurrency::Gold), "gold_1"},
                                      {{26, PriceCurrency::Gold}, "gold_5"},
                                      {{5000, PriceCurrency::Silver}, "silver_5"},
                                      {{1001, PriceCurrency::Silver}, "silver_2"},
                                      {{5'000'001, PriceCurrency::Silver}, "silver_2"}}) {
        frame.Get<BonusFrame>()->Setup(1, price, false);
        EXPECT_EQ(frame.Below<ui::Sprite>("sprCurrencyBig").ImageName(), heap);
    }
}

TEST_F(OlderPages, TheQuestListFollowsTheChain) {
    Take("--until menu");
    engine::SceneObject& panel = Hangar().GuiCamera()->Owner().Load("chain: Hangar/Rewards/Legacy/Quests");
    // Puts three unusable entries (an unknown type, a numeric type and no quest at all) before the
    // given number of real quests, the first of which are complete. Returns the name of the row
    // that holds the arrow, two levels above it.
    const auto setChain = [&](int completed, int length) {
        engine::Json chain = engine::Json::Parse(R"([{"quest":{"type":"flying"}},{"quest":{"type":7}},{}])");
        for (int index = 0; index < length; ++index)
            chain.Add(engine::Json::Parse(fmt::format(
                R"({{"isComplete":{},"quest":{{"type":"revenge","name":"Revenge","reward":{{"value":1500,"currency":0}}}}}})",
                index < completed)));
        QuestsInfo::FromDictionary(chain);
        return panel.Below("currentQuestArrow")->Parent()->Parent()->Name();
    };
    EXPECT_EQ(setChain(1, 3), "second");
    EXPECT_TRUE(panel.Below("first")->Below("plus")->IsActive() && !panel.Below("second")->Below("plus")->IsActive());
    EXPECT_EQ(panel.Below<ui::TextMesh>("third/info").Text(), "Take revenge");
    EXPECT_THAT(panel.Below<ui::TextMesh>("third/reward").Text(), EndsWith("1,500"));
    EXPECT_THAT(panel.Below<ui::TextMesh>("goldReward").Text(), EndsWith("FF3"));

    // With all five complete there is no current quest and the arrow rests on the last row. The
    // logged id of 5 equals the number of real quests, so the three unusable entries have not been
    // counted.
    EXPECT_EQ(setChain(5, 5), "third");
    EXPECT_EQ(QuestsInfo::CurrentQuest(), nullptr);
    EXPECT_EQ(Logged("currentQuest id = 5 doesn't contains in quests!"), 1);
}

TEST(VisualSlot, TheDrumsMakeTenTurnsAndStopOnTheirFaces) {
    Game game;
    engine::SceneObject& machine = game.Load("machine: Hangar/Rewards/Legacy/SlotMachine");
    auto& slot = *machine.Get<VisualSlot>();
    // Turns the part's up vector into degrees around the x axis. atan2 gives -180 to 180, and the
    // modulo brings that into 0 to 360.
    const auto angle = [&](const char* part) {
        const glm::vec3 up = machine.Below(part)->Rotation() * glm::vec3(0, 1, 0);
        return glm::mod(glm::degrees(std::atan2(up.z, up.y)), 360.f);
    };
    slot.OnClick();
    float turned = 0, farthestPull = 0;
    for (int frame = 0; frame < 460; ++frame) {
        const float before = angle("wheelCenter");
        game.RunFrames();
        // Adding 1 before the modulo and taking it off afterwards keeps a tiny step back from
        // counting as almost a full turn. From 359 to 2 degrees gives -356, then 4, then 3. It
        // holds while a frame turns the wheel by less than 359 degrees.
        turned += glm::mod(angle("wheelCenter") - before + 1, 360.f) - 1;
        if (frame < 40) farthestPull = std::max(farthestPull, angle("handle"));
    }
    // Ten full turns are 3600 degrees, and the last 120 bring the wheel to its face.
    EXPECT_NEAR(turned, 3720, 1);
    EXPECT_NEAR(farthestPull, 90, 1);
    EXPECT_NEAR(angle("wheelLeft"), 40, 0.1);

    slot.OnClick();
    game.Run(0.3);
    slot.StopWheels();
    const float stopped = angle("wheelLeft");
    // The end lies at 40 degrees, so only beyond 40 + 180 = 220 is the way forwards the shorter
    // one. From 230, for example, it is 170 forwards and 190 back, which gives the check on
    // direction below its meaning.
    EXPECT_GT(stopped, 220);
    EXPECT_NEAR(angle("wheelRight"), 85, 0.1);
    slot.GoToEndPosition();
    game.Run(0.2);
    EXPECT_LT(angle("wheelLeft"), stopped);  // backwards, although forwards is shorter
    game.Run(2);
    EXPECT_NEAR(angle("wheelLeft"), 40, 0.1);
}

}  // namespace
