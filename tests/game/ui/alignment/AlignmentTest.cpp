/*
 * Shows rows, columns, star groups and button panels and compares the places of their items with
 * values worked out by hand. Hidden items take no room, so many cases hide or show an item and
 * expect the others to move. The tests also cover what sets off a new layout: a message, a changed
 * text, another window size or language, or an explicit call. Some calls align by themselves and
 * others wait for Align, so the order of steps and frames matters.
 */
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/alignment/HorizontalLayout.h"
#include "game/ui/alignment/InteractiveSpriteGroup.h"
#include "game/ui/alignment/VerticalPanel.h"
#include "support/Game.h"
#include "support/Places.h"

using namespace Novaru::Core::UI::Toolkit;
using namespace Novaru::ButtonsPanel;

namespace {
/// Three items against a frame of 400 by 400 around (100, 100), of which the second is hidden and the third keeps to
/// a corner. The first is 40 by 40 and has the paddings.
engine::SceneObject& ShowThree(Game& game, std::string_view aligner, std::string_view paddings) {
    // The aligner and the paddings are put into the document as text, so that one page serves all
    // the aligners. The large hidden item would spoil every place if it were counted.
    auto& page = game.Show(fmt::format(R"(
page
  frame at=100,100 size=400,400
  row size=50,50: {} alignOn=frame
    + objectsToAlign objectToAlign=a {}
    + objectsToAlign objectToAlign=b
    + objectsToAlign objectToAlign=c
    a size=40,40
    b size=500,500 active=false
    c size=60,60 align=UpperLeft)",
                                       aligner, paddings));
    game.RunFrames();
    return page;
}
}  // namespace

TEST(Aligners, PlaceTheShownItemsAgainstTheFrame) {
    constexpr std::string_view SIDES = "paddingLeft=10 paddingRight=20", ENDS = "paddingTop=10 paddingBottom=20";
    constexpr std::string_view AROUND = "paddingBefore=10 paddingAfter=20";
    // The frame reaches from -100 to 300 on both axes. For Left, a lies at -100 + 10 + 20 = -70
    // and ends at -50; after its padding of 20, c begins at -30 and has its middle at 0. For
    // Center, the whole is 10 + 40 + 20 + 60 = 130 long and begins at 100 - 65 = 35, so a lies at
    // 65 and c at 135. With Width, HorizontalLayout puts the first item on the right and
    // UniAligner puts it on the left.
    const struct {
        std::string_view aligner, paddings;
        int axis;
        float first, last;
    } CASES[] = {
        {"HorizontalLayout position=Left", SIDES, 0, -70, 0},
        {"HorizontalLayout position=Center", SIDES, 0, 65, 135},
        {"HorizontalLayout position=Right", SIDES, 0, 200, 270},
        {"HorizontalLayout position=Width", SIDES, 0, 260, -70},
        {"VerticalLayout position=Top", ENDS, 1, 260, 200},
        {"VerticalLayout position=Middle", ENDS, 1, 125, 65},
        {"VerticalLayout position=Bottom", ENDS, 1, -10, -70},
        {"UniAligner position=Left", AROUND, 0, -70, 0},
        {"UniAligner position=Center", AROUND, 0, 65, 135},
        {"UniAligner position=Right", AROUND, 0, 200, 270},
        {"UniAligner position=Width", AROUND, 0, -70, 270},
        {"UniAligner isVertical=true position=Left", AROUND, 1, 270, 200},
        {"UniAligner isVertical=true position=Center", AROUND, 1, 135, 65},
        {"UniAligner isVertical=true position=Right", AROUND, 1, 0, -70},
        {"UniAligner isVertical=true position=Width", AROUND, 1, 270, -70},
    };
    Game game;
    // Vertical cases count down from the top edge. VerticalLayout leaves the 20 of paddingBottom
    // above the item, so a lies at 300 - 20 - 20 = 260, while UniAligner leaves the 10 of
    // paddingBefore there and gets 270.
    for (auto& [aligner, paddings, axis, first, last] : CASES) {
        auto& page = ShowThree(game, aligner, paddings);
        EXPECT_NEAR(page.Below("a")->WorldPosition()[axis], first, .01f) << aligner;
        EXPECT_NEAR(page.Below("c")->WorldPosition()[axis], last, .01f) << aligner;
    }
}

TEST(HorizontalLayout, FollowsTheHangarsTickAndPutsASingleItemAtTheRightEdge) {
    Game game;
    auto& page = ShowThree(game, "HorizontalLayout position=Width onHangarTickAlign=true", "");
    // With two items c would be the left one, at -70. Alone it goes to the right edge of the
    // frame, at 300.
    page.Below("a")->SetActive(false);
    // The message alone causes the alignment, no frame is run before the check.
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::HangarTimerTickMessage{});
    EXPECT_FLOAT_EQ(ui::RectOf(*page.Below("c")).max.x, 300);

    // Without a frame to align on, the call logs the missing reference and returns.
    game.Show("lost: HorizontalLayout").Get<HorizontalLayout>()->Align();
    EXPECT_EQ(game.Logged("Missing Reference 'alignOn' on object canvas/lost"), 1);
}

TEST(UniAligner, FollowsItemsTextsAndTheWindow) {
    Game game;
    auto& page = game.Show(R"(
page stretch=1,1: Gallery/Aligned position=Width
  + objectsToAlign objectToAlign=label
  + objectsToAlign objectToAlign=icon
  label: Text
  icon size=40,40
  added size=10,10)");
    auto &label = *page.Below("label"), &icon = *page.Below("icon");
    page.SetSize({1920, 1080});
    game.RunFrames();
    // The icon is thus the only item, and UniAligner puts a single item in the middle.
    EXPECT_THAT(icon, LiesAt(0, 0));  // an empty label takes no part
    label.Get<ui::TextMesh>()->SetText("Gold");
    // The window is 1920 wide, so the right edge is at 960, and half of the icon's 40 is taken
    // off. At a width of 2400 the same sum gives 1200 - 20 = 1180.
    EXPECT_THAT(icon, LiesAt(940, 0));
    game.Get<ui::Interface>().SetPixels({2400, 1080});
    EXPECT_THAT(icon, LiesAt(1180, 0));
    icon.SetActive(false);
    EXPECT_THAT(label, LiesAt(0, 0));

    auto& aligner = *page.GetBelow<UniAligner>();
    // Adding an item does not align, so the label stays in the middle until Align is called.
    aligner.AddItem(page.Below("added"), 0, 0, 0);
    EXPECT_THAT(label, LiesAt(0, 0));
    aligner.Align();
    // The new item is the first, at the left edge: -1200 + 5 = -1195.
    EXPECT_THAT(*page.Below("added"), LiesAt(-1195, 0));
    // The icon has no sprite, so the pointer is null. The call logs this and adds nothing: the
    // list keeps label, icon and added.
    aligner.AddItem(icon.Get<ui::Sprite>(), 0, 0);
    EXPECT_EQ(game.Logged("Renderer is NULL"), 1);
    EXPECT_EQ(aligner.GetItemsList().size(), 3u);
}

TEST(UniAligner, AlignsOnceForANewLanguage) {
    Game game;
    auto& page = game.Show(R"(
page size=800,60: Gallery/Aligned position=Right
  + objectsToAlign objectToAlign=Sapper
  + objectsToAlign objectToAlign=Gunner
  Sapper: Text, LabelLocalizationAgent
  Gunner: Text, LabelLocalizationAgent)");
    auto& localizer = game.Get<Localizer>();
    game.RunUntil([&] { return localizer.Loaded(); });
    // Lets the alignments caused by loading finish, so that only those for the new language are
    // counted.
    game.RunFrames(2);
    int alignments = 0;
    page.GetBelow<UniAligner>()->ContentLengthCalculated.Add(engine::On([&] { ++alignments; }));
    localizer.SetLanguage(Localizer::LocalizationLanguage::Japanese);
    game.RunUntil([&] { return alignments > 0; });
    // Both labels change their text, but the row is aligned once for the two.
    EXPECT_EQ(alignments, 1);
    // Half of the page's 800 is 400. Without paddings the two texts touch.
    EXPECT_NEAR(ui::RectOf(*page.Below("Gunner")).max.x, 400, .01f);
    EXPECT_NEAR(ui::RectOf(*page.Below("Sapper")).max.x, ui::RectOf(*page.Below("Gunner")).min.x, .01f);
}

TEST(InteractiveSpriteGroup, ShowsSoManyStarsAroundItsMiddle) {
    Game game;
    auto& stars = game.Show("stars: Gallery/Stars");
    auto& row = *stars.Below("row");
    stars.Get<InteractiveSpriteGroup>()->UpdateVisibleSpritesCount(5);
    // The stars are 40 apart: five of them reach from -80 to 80, two of them lie at -20 and 20.
    EXPECT_THAT(*row.Children().at(4), LiesAt(80, 0));
    stars.Get<InteractiveSpriteGroup>()->UpdateVisibleSpritesCount(2);
    EXPECT_EQ(ShownBelow(row), "star star");
    EXPECT_THAT(*row.Children().at(0), LiesAt(-20, 0));
}

TEST(VerticalPanel, StacksItsShownButtons) {
    // The second button is 50 away from the first in each case, 40 for the height and 10 between.
    // Top counts down from startYPos, 5 and then -45, and Bottom counts up, 5 and then 55.
    const struct {
        std::string_view fields;
        float first, second;
    } CASES[] = {{"alignBy=Top startYPos=5", 5, -45},
                 {"alignBy=Bottom startYPos=5", 5, 55},
                 {"alignBy=Center", 40, -10},
                 {"alignBy=Center startYPos=20", 70, 20}};
    Game game;
    for (auto& [fields, first, second] : CASES) {
        auto& panel = game.Show(fmt::format(R"(
panel: VerticalPanel buttons=self/* {}
  a at=7,0: PanelButton height=40
  hidden active=false: PanelButton height=40
  b: PanelButton height=40)",
                                            fields));
        game.RunFrames();
        // The panel sets only the height: a keeps its 7 to the side. The hidden button between the
        // two leaves no gap.
        EXPECT_THAT(*panel.Below("a"), LiesAt(7, first)) << fields;
        EXPECT_THAT(*panel.Below("b"), LiesAt(0, second)) << fields;
    }
}

TEST(VerticalPanel, TakesNewButtonsAndCatchesUpWhenItIsShown) {
    Game game;
    auto& page = game.Show(
        "page\n  panel: VerticalPanel buttons=a\n    a: PanelButton height=40\n  b: PlainButton, PanelButton");
    auto& panel = page.Below<VerticalPanel>("panel");
    auto& added = page.Below<PanelButton>("b");
    game.RunFrames();
    // The document gives b no height, so it is worked out here before the panel needs it.
    added.CalculateHeight();
    EXPECT_EQ(added.height, 108);
    panel.Owner().SetActive(false);
    // An index far beyond the end is accepted and puts the button last.
    panel.AddButton(added, 99);
    // The button is already in the panel. It is neither added twice nor moved, as the count of 2
    // and its place below a show.
    panel.AddButton(added, 0);
    panel.Owner().SetActive(true);
    EXPECT_EQ(panel.GetActiveButtonsCount(), 2);
    // The buttons were added while the panel was hidden, and showing it brings the layout up to
    // date.
    EXPECT_THAT(added.Owner(), LiesAt(0, -50));
    // Hiding a button moves up the ones after it, with no call to the panel.
    page.Below("a")->SetActive(false);
    EXPECT_THAT(added.Owner(), LiesAt(0, 0));
}
