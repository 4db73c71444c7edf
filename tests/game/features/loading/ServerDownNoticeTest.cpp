/*
 * Checks what the start tells a player when the listed server is down, slow or back again. Each
 * game gets its faults, preferences or server list before Play, because the start already depends
 * on them.
 */
#include "game/common/localization/Localizer.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Servers.h"

TEST(ServerDownNotice, NamesTheServerWithinTenSecondsForNewAndReturningPlayers) {
    // An empty context stands for a new player and a stored home server for a returning one. A
    // fresh Game in each round keeps the two apart.
    for (const char* known : {"{}", R"({"HomeServerId":"far"})"}) {
        Game game;
        game.preferences.SetString("ServerSelectionContextData", known);
        ListOnly(game, {ServerEntry("far", DEAD_ADDRESS)});
        game.Play("scene").RunUntil([&] { return game.scenes.Find("lblServerDown") != nullptr; }, 10);
        EXPECT_THAT(game.Find("lblServerDown").Get<ui::TextMesh>()->Text(), testing::HasSubstr("127.0.0.1:1"));
    }
}

TEST(ServerDownNotice, DoesNotBlameAServerThatIsOnlySlow) {
    Game game;
    game.server.Script("/options/load", backend::Fault::Delay(7));
    game.Play("menu");
    EXPECT_EQ(game.Logged("does not answer"), 0);
}

TEST(ServerDownNotice, TheStartGoesOnByItselfWhenTheOnlyServerIsBack) {
    Game game;
    game.preferences.SetString("ServerSelectionContextData", R"({"HomeServerId":"local"})");
    game.server.Script(backend::Traffic::ANY_PATH, backend::Fault::Drop());
    game.Play("chooser").Take("--wait 30");
    EXPECT_TRUE(Novaru::MessageBox::MessageBox::IsShown());
    EXPECT_THAT(game.Read(), Contains(testing::HasSubstr(game.Get<Localizer>().GetText("lblServerAwaited"))));
    game.server.ClearScript();
    // Nothing is tapped after the faults are cleared, so the retry and the closing of the box must
    // come from the game itself.
    game.Until("menu", 30);
    EXPECT_FALSE(Novaru::MessageBox::MessageBox::IsShown()) << "it said that the server cannot be reached";
}
