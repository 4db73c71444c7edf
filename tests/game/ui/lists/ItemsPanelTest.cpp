/*
 * Fills a panel with equal items and checks where they lie when some are hidden or added, first in
 * a row and then in a grid. A row closes up over hidden items, while a grid keeps their cells. The
 * expected positions are item centres, measured from the upper left corner of the area.
 */
#include "game/ui/lists/SampleLot.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"
#include "support/Places.h"

COMPONENT(SampleLot);

void SampleLot::Initialize(engine::Arguments parameters) {
    // The first parameter has to hold a string; std::get throws if it holds another type.
    Owner().Below<ui::TextMesh>("name").SetText(std::get<std::string>(parameters[0]));
}

namespace {
/// Six items of 100 by 50 in an area of 200 by 100, whose upper left corner is the origin.
SimpleItemsPanel& ShowSix(Stage& stage, std::string_view part) {
    auto& area = stage.Show(
        fmt::format("area at=100,-50 size=200,100: {}\n  lotTemplate active=false size=100,50: SampleLot", part));
    auto& panel = *area.Get<SimpleItemsPanel>();
    for (int i = 0; i < 6; ++i) panel.CreateItem<SampleLot>();
    // Brings the content length up to date once, after the six items are in place.
    panel.ScrollableItemsBehaviour().UpdateContentLength();
    return panel;
}
}  // namespace

TEST(ItemsPanel, ClosesTheGapsOfARow) {
    Stage stage;
    auto& panel = ShowSix(stage, "ItemStrip leftPadding=20 horizontalOffset=10");
    auto& row = panel.ScrollableItemsBehaviour();
    // Padding 20, two steps of 110 and half an item give 20 + 220 + 50 = 290. The content is 20 +
    // 6 * 110 = 680 long, and hiding one item takes 110 off both.
    EXPECT_THAT(panel.ScrollableItems[2]->Owner(), LiesAt(290, -50));
    EXPECT_EQ(row.ScrollableArea()->ContentLength(), 680);
    row.SetActiveBankLot(1, false);
    EXPECT_THAT(panel.ScrollableItems[2]->Owner(), LiesAt(180, -50));
    EXPECT_EQ(row.ScrollableArea()->ContentLength(), 570);
    // Five items are shown, so the new one lies at 20 + 550 + 50 = 620.
    EXPECT_THAT(panel.CreateItem<SampleLot>()->Owner(), LiesAt(620, -50));
    // A null template yields no item and leaves the list at seven.
    EXPECT_FALSE(panel.CreateLotByGivenTemplate(nullptr));
    EXPECT_EQ(panel.ScrollableItems.size(), 7u);
}

TEST(ItemsPanel, PutsANewItemBehindThoseThatAreShown) {
    Stage stage;
    auto& panel = ShowSix(stage, "ItemStrip horizontalOffset=0");
    panel.ScrollableItems.back()->Owner().SetActive(false);
    // The hidden last item does not count: five shown items end at 500, so the new centre is 550.
    EXPECT_THAT(panel.CreateItem<SampleLot>()->Owner(), LiesAt(550, -50));
    EXPECT_THAT(panel.CreateItem<SampleLot>()->Owner(), LiesAt(650, -50));

    // The list is emptied before the loop destroys the items, so the next one starts at the front
    // again.
    for (const auto& item : std::exchange(panel.ScrollableItems, {})) item->Owner().Destroy();
    EXPECT_THAT(panel.CreateItem<SampleLot>()->Owner(), LiesAt(50, -50));
}

TEST(ItemsPanel, KeepsTheCellsOfAGrid) {
    Stage stage;
    auto& panel = ShowSix(stage, "ItemGrid cols=3 horizontalOffset=10 verticalOffset=5");
    panel.ScrollableItemsBehaviour().SetActiveBankLot(0, false);
    // Item 4 is in the second column and row: 110 + 50 = 160 and -(55 + 25) = -80. Two rows of 55
    // make 110.
    EXPECT_THAT(panel.ScrollableItems[4]->Owner(), LiesAt(160, -80));
    EXPECT_EQ(panel.ScrollableItemsBehaviour().ScrollableArea()->ContentLength(), 110);
}
