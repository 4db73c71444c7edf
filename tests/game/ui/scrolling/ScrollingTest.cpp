#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/ui/scrolling/ScrollableVerticalPanel.h"
#include "support/Game.h"
#include "support/Places.h"

namespace {

/// Makes the screen 1920 wide and 1440 high.
void GrowScreen(Game& game) {
    game.Get<ui::Interface>().SetPixels({1024, 768});
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::ResolutionChangedMessage{});
}

TEST(ScrollableVerticalPanel, OrdersByPriorityShufflesEqualsAndReachesTheBottomPanel) {
    Game game;
    auto& page = game.Show(R"(page: Group
  bottom size=100,200 align=Lower
  mask at=5,0
  window size=100,300 align=Upper
    area size=100,50 align=Upper: ScrollArea vertical=true
      content: ScrollableVerticalPanel buttons=self/* startYPos=7 scrollableArea=area mainLayout=window
      |   bottomGuiPanel=bottom bottomMask=mask
        last: PanelButton height=40 priority=2
        a: PanelButton height=20 priority=1
        b: PanelButton height=20 priority=1)");
    game.RunFrames();
    std::set<float> placesOfA;
    for (int round = 0; round < 40; ++round) {
        page.Below<ScrollableVerticalPanel>("content").Align();
        placesOfA.insert(page.Below("a")->Position().y);
        ASSERT_EQ(page.Below("last")->Position().y, -67);
    }
    EXPECT_THAT(placesOfA, testing::ElementsAre(-37, -7));
    EXPECT_EQ(page.Below<ui::ScrollArea>("area").ContentLength(), 110);
    EXPECT_EQ(page.Below("window")->Size().y, 880);

    GrowScreen(game);
    game.RunFrames();
    EXPECT_EQ(ui::RectOf(*page.Below("window")).min.y, -520);
    EXPECT_THAT(*page.Below("mask"), LiesAt(5, -520));
}

TEST(ScrollResizer, FitsBetweenTheEdgesOnceForEachChangeHoweverOftenItWasShown) {
    Game game;
    auto& page = game.Show(R"(page: Group, ScrollResizer alignedObjects=master,follower
  down size=10,40: Sprite image=fill
  up size=10,100: Sprite image=fill
  up2 size=10,500
  mainLayout size=500,1000
  master
  follower at=0,-20
  scrollableArea size=100,230: ScrollArea vertical=true value=0.5
    content size=100,600
  scrollbar: ScrollBar)");
    const auto& area = page.Below<ui::ScrollArea>("scrollableArea");
    EXPECT_EQ(ui::RectOf(*page.Below("mainLayout")).max.y, 440);
    EXPECT_EQ(page.Below("scrollbar")->Size().y, 342 + 52);
    EXPECT_EQ(area.Value(), 0);
    EXPECT_THAT(*page.Below("follower"), LiesAt(0, 440 - 75 - 20));

    page.SetActive(false);
    EXPECT_EQ(page.Below("scrollbar")->Size().y, 342);
    page.SetActive(true);
    GrowScreen(game);
    EXPECT_EQ(ui::RectOf(*page.Below("mainLayout")).min.y, -680);
    EXPECT_EQ(area.ContentLength(), 600 - 180);

    page.Below("down")->SetSize({10, 0});
    page.Below<ui::ScrollArea>("scrollableArea").SetContentLength(250);
    GrowScreen(game);
    EXPECT_EQ(area.ContentLength(), 231);
}

TEST(ScrollAreaRewind, RunsFromTheEndToTheBeginAndAgainWhenShown) {
    Stage stage;
    auto& list = stage.Show(R"(list size=100,100: ScrollArea, ScrollAreaRewind area=self delay=0.5 activateOnEnable=true
  content size=500,100)");
    for (int round = 0; round < 2; ++round) {
        for (auto [seconds, value] : {std::pair(.4, 0.), {.6, .5}, {.6, 0}}) {
            stage.Run(seconds);
            EXPECT_NEAR(list.Get<ui::ScrollArea>()->Value(), value, .05) << round;
        }
        list.SetActive(false);
        list.SetActive(true);
    }
}

TEST(MaskAlign, PutsTheMasksAtThePanelsInnerEdgesAMomentLater) {
    Game game;
    auto& page = game.Show(R"(page: Group, MaskAlign
  topAnchor size=10,100 align=Upper
  bottomAnchor size=10,200 align=Lower
  topMask at=3,0
  bottomMask)");
    EXPECT_THAT(*page.Below("topMask"), LiesAt(3, 0));
    game.Run(.2);
    EXPECT_THAT(*page.Below("topMask"), LiesAt(3, 440));
    GrowScreen(game);
    game.Run(.2);
    EXPECT_THAT(*page.Below("bottomMask"), LiesAt(0, -520));
}

}  // namespace
