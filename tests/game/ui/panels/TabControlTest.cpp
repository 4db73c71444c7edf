/*
 * Adds, moves, selects and removes tabs in one strip 500 wide and follows the layout as it
 * changes. The steps build on each other, so the order of tabs and the selection carry over.
 * Changes are recorded from the start and compared once at the end.
 */
#include "game/ui/panels/TabControl.h"

#include "support/Game.h"
#include "support/Places.h"

namespace {
NAMED_ENUM(Room, int, Common, Country, Clan, Friends)
}

TEST(TabControl, CentresScrollsAndReportsItsTabs) {
    Game game;
    auto& strip = game.Show("strip size=500,112: Gallery/TabStrip gap=0,0\n  model size=100,80: Gallery/StripTab");
    auto& control = *strip.Get<TabControl>();
    auto &model = *strip.Below("model"), &tabs = *strip.Below("tabsContainer");
    std::vector<Room> changes;
    control.OnTabChanged.Add(engine::On([&](const TabKey& key) { changes.push_back(key.As<Room>()); }));
    // An index beyond the end appends the tab.
    for (Room room : {Room::Common, Room::Country, Room::Clan}) control.AddTab(9, Tab::Create(room, model));
    // Three tabs of 100 leave 200 of the 500 free, and half of that is the left margin.
    EXPECT_EQ(tabs.Position().x, 100);
    game.Tap("Country");

    model.SetSize({300, 80});
    control.AddTab(0, Tab::Create(Room::Friends, model));
    // The tabs are now 600 wide and start at the left edge: -250 + 150 = -100.
    EXPECT_THAT(*tabs.Below("Friends"), LiesAt(-100, 0));
    EXPECT_EQ(strip.Get<ui::ScrollArea>()->ContentLength(), 600);
    control.MoveTabLast(Room::Country, 3);
    EXPECT_EQ(ShownBelow(tabs), "Friends Common Clan Country");
    EXPECT_TRUE(control.Find(Room::Country)->ToggleButton().IsOn());
    EXPECT_THROW(control.AddTab(0, Tab::Create(Room::Clan, model)), std::invalid_argument);

    control.SwitchTo(Room::Clan);
    control.RemoveTab(Room::Common);
    // Removing the selected tab selects Friends, which stands before it. Removing Common, which
    // was not selected, reports nothing.
    control.RemoveTab(Room::Clan);
    control.RemoveTab(Room::Clan);
    control.SwitchTo(Room::Clan);
    EXPECT_THAT(changes, testing::ElementsAre(Room::Country, Room::Clan, Room::Friends));
    EXPECT_EQ(game.Logged("Cant delete Clan tab, it doesn't exist!"), 1);
    // Friends and Country take 400, so the margin is 50.
    EXPECT_EQ(tabs.Position().x, 50);
}
