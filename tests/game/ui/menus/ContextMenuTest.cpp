/*
 * Checks the conversion between colours and hexadecimal text, and a menu that lays out its entries
 * in a column. The menu test changes the entries first and compares count, position and background
 * height together, then shows the menu to test hovering and the ways it closes.
 */
#include "game/ui/menus/ContextMenu.h"

#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/menus/HexToColor.h"
#include "support/Game.h"

using namespace Rozar;

TEST(HexToColor, ReadsAndWritesHexadecimalDigits) {
    // The pairs 9E, 9A, 50 and 80 are 158, 154, 80 and 128. Six digits give full alpha, and three
    // digits are refused. Writing drops the alpha.
    EXPECT_EQ(HexToColor::hexToColor("#9E9A5080"), glm::vec4(158, 154, 80, 128) / 255.f);
    EXPECT_EQ(HexToColor::hexToColor("0xFF0000"), glm::vec4(1, 0, 0, 1));
    EXPECT_THROW(HexToColor::hexToColor("FFF"), std::invalid_argument);
    EXPECT_EQ(HexToColor::colorToHex({1, 128 / 255.f, 0, .1f}), "FF8000");
}

TEST(ContextMenu, OpensAndClosesGapsAndHighlightsTheHoveredEntry) {
    Game game;
    // Captions are looked up in the localizer, so it has to be loaded before entries are added.
    game.RunUntil([] { return Localizer::Instance->Loaded(); });
    engine::SceneObject& object = game.Show(R"(
menu: ContextMenu
  wrapper
    sprBg: MenuBackground
    sprHover: MenuHighlight
  menuItemTemplate active=false size=440,75: MenuEntry key=lblOk)");
    auto& menu = *object.Get<ContextMenu>();
    for (const char* name : {"lblYes", "lblNo", "unknown"}) menu.AddMenuItem(name, "caption");
    EXPECT_EQ(game.Logged("localization key caption not found"), 1);
    const auto shape = [&] {
        return std::tuple(menu.Count(), object.Below("unknown")->Position().y, menu.Background().Owner().Size().y);
    };
    // Entries are 75 high, so the third lies at -150 and the background is 225 high.
    EXPECT_EQ(shape(), std::tuple(3, -150, 225));
    // Hiding an entry twice takes away just one row, and showing it twice puts back just one, in
    // its old place before the last entry.
    for (int twice = 0; twice < 2; ++twice) menu.HideMenuItem("lblNo");
    EXPECT_EQ(shape(), std::tuple(2, -75, 150));
    for (int twice = 0; twice < 2; ++twice) menu.ShowMenuItem("lblNo");
    EXPECT_EQ(shape(), std::tuple(3, -150, 225));

    menu.Show();
    game.Get<ui::Interface>().Hover(ui::RectOf(*object.Below("lblNo")).Middle());
    EXPECT_TRUE(object.Below("lblNo/sprHover")->IsActive());
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::HideContextMenuMessage{});
    EXPECT_FALSE(menu.IsShown());

    menu.Show();
    for (const char* name : {"lblYes", "lblNo", "unknown"}) menu.HideMenuItem(name);
    // Hiding the last visible entry closes the menu as well.
    EXPECT_FALSE(menu.IsShown());
}
