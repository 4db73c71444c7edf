#include "platform/Browser.h"

#include "game/ui/messagebox/MessageBox.h"
#include "support/Game.h"

using Novaru::MessageBox::MessageBox;

TEST(Browser, WithoutOneAMessageGivesTheAddressButNoToken) {
    Game game;
    game.Veteran().Play("menu");
    game.settings.LayOver(engine::Json::Object({{"browser", "/bin/true"}}));  // not run: settings come from friends
    setenv("PATH", "/nowhere", true);
    game.Get<platform::Browser>().Open("https://example.org/clans/7?token=secret");
    EXPECT_FALSE(MessageBox::IsShown());
    game.RunUntil(MessageBox::IsShown, 5);
    EXPECT_THAT(MessageBox::Instance->Data().text, testing::EndsWith("\nhttps://example.org/clans/7"));
}
