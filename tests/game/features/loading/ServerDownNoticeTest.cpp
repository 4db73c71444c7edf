#include "support/Servers.h"

TEST(ServerDownNotice, NamesTheServerWithinTenSecondsForNewAndReturningPlayers) {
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
